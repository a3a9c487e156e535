#include "client/ui/drag/PassDragToJoystick.h"

#include <utility>

#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PassDragToJoystick, Component)

void PassDragToJoystick::onDrag(PointerEvent& event) {
    if (!std::exchange(dragging, true)) {
        joystick_ = Scenes::find<SingleJoystick>();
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
