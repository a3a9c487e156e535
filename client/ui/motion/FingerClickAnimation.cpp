/*
 * Moves the finger to its tap place and back in an endless routine, one awaited way after the
 * other. Both places count from the position stored at creation, so rounds do not drift.
 */
#include "client/ui/motion/FingerClickAnimation.h"

#include "core/math/MathHelper.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(FingerClickAnimation, Component, fingerTransform, animationDuration, touchOffset)

Routine FingerClickAnimation::DoAnimation() {
    for (;;) {
        const Vector3 tap = originalPosition_ + touchOffset;
        co_await MoveFinger(fingerTransform, tap, animationDuration);
        co_await MoveFinger(fingerTransform, originalPosition_, animationDuration);
    }
}

Routine FingerClickAnimation::MoveFinger(Ref<SceneObject> target, Vector3 destination, float duration) {
    const Vector3 start = target->localPosition();
    float elapsed = 0;
    do { // at least one frame, or a tap without a length would never end
        elapsed += FrameLoop::deltaTime();
        // With 0.5 seconds and frames of 0.2 the parts are 0.4, 0.8 and 1, as the clamp stops the
        // overshoot.
        const float part = duration > 0 ? MathHelper::Clamp01(elapsed / duration) : 1;
        target->setLocalPosition(Vector3::LerpUnclamped(start, destination, part));
        co_await nextFrame();
    } while (elapsed < duration);
    target->setLocalPosition(destination);
}

} // namespace game
