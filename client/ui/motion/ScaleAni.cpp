/*
 * Blends the object's scale from start to target while playing is set, and clears that flag on
 * arrival.
 */
#include "client/ui/motion/ScaleAni.h"

#include "core/math/MathHelper.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ScaleAni, Component, playing, target, start, duration)

void ScaleAni::Play(const Vector3& start, const Vector3& target, float duration) {
    this->start = start;
    this->target = target;
    this->duration = duration;
    elapsed = 0;
    playing = true;
}

void ScaleAni::onFrame() {
    if (!playing) return;
    elapsed += FrameLoop::deltaTime();
    // With 0.2 seconds and frames of 0.15 the parts are 0.75 and 1; without a duration the first
    // frame arrives.
    const float part = duration > 0 ? MathHelper::Clamp01(elapsed / duration) : 1;
    object()->setLocalScale(Vector3::LerpUnclamped(start, target, part));
    playing = part < 1;
}

} // namespace game
