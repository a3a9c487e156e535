/*
 * Shows its object and starts a routine that looks at the pointer in each frame and hides the
 * object on release.
 */
#include "client/widgets/guards/TooltipWidget.h"

#include "engine/device/Input.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TooltipWidget, Component)

void TooltipWidget::Show() {
    object()->setActive(true);
    start(CheckPress());
}
Routine TooltipWidget::CheckPress() {
    while (Input::isHeld(Key::pointer)) co_await nextFrame();
    Hide();
}

} // namespace game
