/*
 * Gives AUTHORED the popup's base and its one field, closeDelay.
 */
#include "client/widgets/popups/RewardPopUp.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(RewardPopUp, PopUpBase, closeDelay)

} // namespace game
