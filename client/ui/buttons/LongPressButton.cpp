#include "client/ui/buttons/LongPressButton.h"

#include <algorithm>

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LongPressButton, ButtonHandler)

void LongPressButton::onPointerDown(PointerEvent&) {
    pressing_ = 0;
    pressed_ = true;
    holding_ = false;
}

void LongPressButton::onFrame() {
    if (!pressed_) return;
    // A tap in a frame that takes long, as those do in which windows open, has ended before the next one.
    pressing_ += std::min(FrameLoop::deltaTime(), HoldLimitTime / 3);
    if (pressing_ <= HoldLimitTime) return;
    pressed_ = false;
    holding_ = true;
    const auto held = onHold; // it may change what a hold does
    if (held) held();
}

void LongPressButton::onPointerExit(PointerEvent&) {
    pressed_ = holding_ = false;
}

void LongPressButton::onPointerUp(PointerEvent& event) {
    const bool clicked = std::exchange(pressed_, false) && !event.dragging;
    if (clicked) onClick();
    const auto released = onRelease;
    if (alive() && std::exchange(holding_, false) && released) released();
}

} // namespace game
