#pragma once

#include "client/ui/timeline/ShakerBehaviour.h"
#include "client/ui/timeline/SignalClip.h"

namespace game {

// Shakes a camera for as long as it is. Clips of one timeline that shake the same one all have the settings
// of the last.
class CameraShakeClip : public SignalClip<CameraShakeComponent> {
public:
    ShakerBehaviour::Wavelet wavelet = ShakerBehaviour::Wavelet::RANDOM_XYZ;
    float waveCycle = 6;
    float amplitude = 0.1f;
    Curve curve = ShakerBehaviour::defaultCurve();
    bool vibrate = false;

    void onBegin(Timeline&) override;
    void onEnd(Timeline&) override;
    COMPONENT

protected:
    void Apply(CameraShakeComponent& shaker) override;
};

} // namespace game
