/*
 * Joins DoShow and Close, so that each showing sets the countdown back to closeDelay.
 */
#include "client/widgets/popups/TimedPopUp.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TimedPopUp, PopUpBase, closeDelay)

void TimedPopUp::ShowForAWhile() {
    DoShow();
    Close(closeDelay);
}

} // namespace game
