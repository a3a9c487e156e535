/*
 * Keeps a camera at a chosen distance from its target and lets gestures change that distance.
 * onFrame starts one gesture routine at a time, which hands its movement to zoom in each frame,
 * and zoom goes on to setDist. That turns the distance into an offset and a height to look at, and
 * onLateFrame eases the camera towards them.
 */
#include "client/field/lobby/LobbyCamera.h"

#include <algorithm>

#include "client/battle/view/BattleTime.h"
#include "core/math/MathHelper.h"
#include "engine/device/Input.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LobbyCamera, Component, dist, distDown, targetAddMin, targetAddMax, transition, optional(target),
         zoomSpeedRate, minDist, maxDist, curDist, zoomingDuration)

void LobbyCamera::setDist(float distance) {
    // The inner max keeps the bounds in order for clamp: if maxDist lies below minDist, the
    // distance is minDist.
    curDist = std::clamp(distance, minDist, std::max(minDist, maxDist));
    const float range = maxDist - minDist;
    // From 3 to 10 metres, a distance of 6.5 gives 0.5. An empty range counts as near.
    const float far = range > 0 ? std::clamp((curDist - minDist) / range, 0.0f, 1.0f) : 0;
    const float part = std::clamp(transition.at(far), 0.0f, 1.0f);
    // A blend of two directions has another length than either, so it is normalized before it is
    // scaled.
    addPos_ = Vector3::Lerp(distDown, dist, part).GetNormalized() * curDist;
    targetAdd_ = {0, MathHelper::Lerp(targetAddMin, targetAddMax, part), 0};
}

void LobbyCamera::onLateFrame() {
    if (!target) return;
    const Vector3 at = object()->position(), goal = target->position() + addPos_;
    object()->setPosition(Vector3::Lerp(at, goal, BattleTime::share(0.1f)));
    object()->lookAt(target->position() + targetAdd_);
}

// --- The player's gestures: the farther they have come from where they began, the faster it moves ---

void LobbyCamera::onFrame() {
    if (!gesture_ && Input::touches().size() >= 2) {
        gesture_ = start(pinch());
    } else if (!gesture_ && Input::isHeld(Key::pointer) && Input::isHeld(Key::leftShift)) {
        gesture_ = start(drag());
    }
    if (zooming_ > 0) zooming_ -= BattleTime::deltaTime();
}

void LobbyCamera::zoom(float change) {
    zooming_ = zoomingDuration;
    setDist(curDist + change * zoomSpeedRate);
}

// Needs two touches. onFrame checks that before it starts pinch, and the loop there checks it
// again before each step.
static float spread() {
    const auto& fingers = Input::touches();
    return (fingers[0].position - fingers[1].position).magnitude();
}
Routine LobbyCamera::pinch() {
    for (const float first = spread(); Input::touches().size() == 2; co_await nextFrame()) {
        zoom(first - spread());
    }
}
Routine LobbyCamera::drag() {
    for (const float first = Input::pointer().magnitude(); Input::isHeld(Key::pointer);
         co_await nextFrame()) {
        zoom(first - Input::pointer().magnitude());
    }
}

} // namespace game
