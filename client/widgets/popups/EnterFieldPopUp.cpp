/*
 * Gives AUTHORED the popup and its base, without further fields.
 */
#include "client/widgets/popups/EnterFieldPopUp.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(EnterFieldPopUp, PopUpBase)

} // namespace game
