#include "client/ui/drag/PassDragToJoystick.h"

#include <algorithm>
#include <utility>

#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PassDragToJoystick, Component)

// On his way the hero may leave behind what the drag began on. The finger then drives the stick all the same,
// until it lifts or something else ends that.
static Routine follow(Ref<SingleJoystick> joystick, PointerEvent* event) {
    bool moved = false;
    while (std::ranges::count(Pointer::pressed(), event) > 0) {
        if (moved && !joystick->moving()) co_return;
        joystick->onDrag(*event);
        moved = joystick->moving();
        co_await nextFrame();
    }
    joystick->onPointerUp(*event);
}

void PassDragToJoystick::onDrag(PointerEvent& event) {
    if (std::exchange(dragging, true)) {
        if (joystick_) joystick_->onDrag(event);
        return;
    }
    joystick_ = Scenes::find<SingleJoystick>();
    if (!joystick_) return;
    const Vector2 place = std::exchange(event.position, event.pressPosition);
    joystick_->onPointerDown(event);
    event.position = place;
    joystick_->start(follow(joystick_, &event));
}

void PassDragToJoystick::onPointerUp(PointerEvent& event) {
    if (std::exchange(dragging, false) && joystick_) joystick_->onPointerUp(event);
}

} // namespace game
