/*
 * Hands a drag on this object to the joystick as if it had begun there; a release without a drag
 * is not passed on.
 */
#include "client/battle/control/PassDragToJoystick.h"

#include <utility>

#include "client/battle/control/HeroControlWidget.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PassDragToJoystick, Component)

void PassDragToJoystick::onDrag(PointerEvent& event) {
    if (!std::exchange(dragging, true)) {
        const auto* const control = Scenes::find<HeroControlWidget>();
        joystick_ = control ? control->joystick : nullptr;
        // The joystick gets its press where the finger went down. Then the true position returns,
        // so the first drag already counts in full.
        const Vector2 place = std::exchange(event.position, event.pressPosition);
        if (joystick_) joystick_->onPointerDown(event);
        event.position = place;
    }
    if (joystick_) joystick_->onDrag(event);
}

void PassDragToJoystick::onPointerUp(PointerEvent& event) {
    if (std::exchange(dragging, false) && joystick_) joystick_->onPointerUp(event);
}

} // namespace game
