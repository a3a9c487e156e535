#include "client/widgets/popups/BeginnerTutorialPopUp.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BeginnerTutorialPopUp, PopUpBase, closeDelay)

} // namespace game
