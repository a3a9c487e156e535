/*
 * Gives AUTHORED the popup's base and its one field, closeDelay.
 */
#include "client/widgets/popups/DungeonRoomInvitePopUp.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(DungeonRoomInvitePopUp, PopUpBase, closeDelay)

} // namespace game
