#include "client/widgets/popups/TimedPopUp.h"

#include <utility>

#include "client/widgets/popups/NewsLane.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TimedPopUp, PopUpBase, closeDelay)

void TimedPopUp::ShowForAWhile(std::function<void()> fill) {
    NewsLane::enter(*this, [this, fill = std::move(fill)] {
        ShowAtOnce();
        if (fill) fill();
    });
}
void TimedPopUp::ShowAtOnce() {
    DoShow();
    Close(closeDelay);
}

} // namespace game
