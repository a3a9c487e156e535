/*
 * Hands the clip's shake settings to the camera's shaker through Apply, then starts it with the
 * clip's length as duration and stops it at the end.
 */
#include "client/ui/timeline/CameraShakeClip.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CameraShakeClip, TimelineClip, optional(module), wavelet, waveCycle, amplitude, curve, vibrate)

void CameraShakeClip::Apply(CameraShakeComponent& shaker) {
    shaker.Apply(wavelet, waveCycle, amplitude, curve, vibrate);
}
void CameraShakeClip::onBegin(Timeline&) {
    if (module) module->Shake(length);
}
void CameraShakeClip::onEnd(Timeline&) {
    if (module) module->StopShaking();
}

} // namespace game
