/*
 * Queues camera shakes by game time and, when one falls due, writes its start, strength and length
 * into the camera's shake fields. Shakes of effects and of skills pass their own switch and the
 * player's option first, then meet in shakeAt. The overloads that take units add a test whether
 * the camera follows one of them, and then go through doShake.
 */
#include "battle/monsters/Monster.h"
#include "client/app/options/OptionManager.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "engine/loop/FrameLoop.h"

namespace game {

bool BattleCamera::IsEnabledCameraShake() {
    return OptionManager::options.cameraShake.get() == 1;
}

// A new shake takes the place of one that still runs. While nothing is drawn, maybe for hours, none is
// queued.
void BattleCamera::shakeAt(float time, float intensity, float duration) {
    if (!running()) return;
    shakes_.Add(EventQueueHelper::ToMSec(time), [=, this](int64_t late) {
        // Sets the start back by the delay of the queue, so that a shake handled 20 ms late is
        // already 20 ms old and still ends on time.
        shakeStartTime_ = static_cast<float>(FrameLoop::time()) - EventQueueHelper::ToSec(late);
        shakeIntensity_ = intensity;
        shakeDuration_ = duration;
    });
}

void BattleCamera::shake(const std::vector<CameraShakeData>& shakes) {
    if (!USEEFFECTSHAKE || !IsEnabledCameraShake()) return;
    for (const CameraShakeData& each : shakes) {
        shakeAt(static_cast<float>(FrameLoop::time()) + each.time, each.intensity, each.duration);
    }
}

void BattleCamera::doShake(const CameraShake* shake) {
    if (!shake || !USESKILLSHAKE || !IsEnabledCameraShake()) return;
    const auto now = static_cast<float>(FrameLoop::time());
    // Without timings there is one shake at once; with 0 and 0.5 there are two, half a second
    // apart.
    if (shake->timings.empty()) shakeAt(now, shake->intensity, shake->duration);
    for (const float timing : shake->timings) shakeAt(now + timing, shake->intensity, shake->duration);
}

void BattleCamera::shake(const Monster* self, const CameraShake* shake) {
    if (isMainTarget(self)) doShake(shake);
}
void BattleCamera::shake(const Monster* self, const Monster* target, const CameraShake* shake) {
    if (isMainTarget(self) || isMainTarget(target)) doShake(shake);
}
void BattleCamera::shake(const Monster* self, const std::vector<const Monster*>& targets,
                         const CameraShake* shake) {
    // One match is enough, and several still give a single shake.
    if (isMainTarget(self) ||
        std::ranges::any_of(targets, [this](auto* each) { return isMainTarget(each); })) {
        doShake(shake);
    }
}

} // namespace game
