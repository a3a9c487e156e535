/*
 * Makes random offsets on y and z, either for a caller with its own clock or in a routine that
 * writes pos. The object itself is not moved here.
 */
#include "client/ui/motion/Shake.h"

#include "core/math/MathHelper.h"
#include "core/random/MersenneTwister.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Shake, Component, shakeIntensity, duration)

static float strength(float rate) {
    // A rate of 0.75 or less gives 1, 0.9 gives 0.4 and 1 gives 0.
    return 1 - MathHelper::Clamp01(4 * rate - 3);
}

Vector3 Shake::ShakeProc(float Intensity, float rate) {
    const float most = Intensity * strength(rate);
    const float y = MersenneTwister::instance.NextFloat(true);
    const float z = MersenneTwister::instance.NextFloat(true);
    return {0, most * (2 * y - 1), most * (2 * z - 1)};
}

Vector3 Shake::ShakeProc2(float, float rate) {
    const float far = strength(rate) * 0.25f;
    // Bit 0 picks the side on y, bit 1 the side on z. A random number of exactly 1 would give 4,
    // which has the same low bits as 0.
    const int32_t corner = static_cast<int32_t>(4 * MersenneTwister::instance.NextFloat(true));
    return {0, corner & 1 ? -far : far, corner & 2 ? far : -far};
}

Vector3 Shake::ShakeUpdate(float StartTime, float Intensity, float Duration) {
    const float now = static_cast<float>(FrameLoop::time());
    const float left = StartTime + Duration - now;
    // Passes the part that is left, so the fade runs backwards: 0.2 seconds into 2, the rate is
    // 0.9 and the strength 0.4. Both conditions together also mean that Duration is above 0.
    return StartTime <= now && left > 0 ? ShakeProc(Intensity, left / Duration) : Vector3();
}

void Shake::play(float shakeIntensity, float, float duration) {
    this->shakeIntensity = shakeIntensity;
    this->duration = duration;
    // Without this an earlier routine would go on writing pos beside the new one.
    run_.stop();
    isStopped_ = false;
    run_ = start(shake());
}
void Shake::stop() {
    run_.stop();
    isStopped_ = true;
}

Routine Shake::shake() {
    pos = {};
    for (float elapsed = 0; elapsed < duration;) {
        // A frame in which no time passes keeps its offset, so nothing trembles while time stands
        // still.
        if (const float step = FrameLoop::deltaTime(); step != 0) {
            elapsed += step;
            pos = ShakeProc(shakeIntensity, elapsed / duration);
        }
        co_await nextFrame();
    }
    pos = {};
}

} // namespace game
