/*
 * Runs one routine for each gesture, which reports the change of a distance in every frame until
 * the gesture ends, then calls onEnd. read only starts them, and pinch_ and drag_ keep it from
 * starting a second one beside the first.
 */
#include "client/ui/drag/ZoomGestures.h"

#include <utility>

#include "engine/device/Input.h"

namespace game {

static Routine zoomWhile(bool (*isHeld)(), float (*distance)(), ZoomGestures::Zoom zoom,
                         std::function<void()> onEnd) {
    float last = distance();
    co_await nextFrame();
    while (isHeld()) {
        const float now = distance();
        // Fingers that go from 300 to 280 pixels apart give 20.
        zoom(last - now);
        last = now;
        co_await nextFrame();
    }
    onEnd();
}

void ZoomGestures::read(Component& owner, Zoom zoom, std::function<void()> onEnd) {
    const auto isPinched = [] { return Input::touches().size() == 2; };
    const auto fingers = [] {
        const auto& both = Input::touches();
        // Needs two touches, so isPinched has to be checked before each call.
        return Vector2::Distance(both[0].position, both[1].position);
    };
    if (isPinched() && !pinch_) pinch_ = owner.start(zoomWhile(isPinched, fingers, zoom, onEnd));
    const auto isDragged = [] { return Input::isHeld(Key::pointer); };
    const auto fromCorner = [] { return Input::pointer().magnitude(); };
    // Shift is needed only to begin; afterwards the held pointer alone keeps the drag going.
    if (isDragged() && Input::isHeld(Key::leftShift) && !drag_) {
        drag_ = owner.start(zoomWhile(isDragged, fromCorner, std::move(zoom), std::move(onEnd)));
    }
}

} // namespace game
