/*
 * Asks for confirmation when skipping is tapped, and runs onSkip on a Yes.
 */
#include "client/hud/tutorials/TutorialOverlayWindow.h"

#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(TutorialOverlayWindow, WidgetWindow, Btn_Skip)

void TutorialOverlayWindow::onCreate() {
    onClick(Btn_Skip, [this] {
        MessageWindow::ShowYesNo("tutorial.confirmskip", [self = Ref(this)](MessageWindowResultType answer) {
            // By the time of the answer the window may be gone.
            if (self && self->onSkip && answer == MessageWindowResultType::Yes) self->onSkip();
        });
    });
}

} // namespace game
