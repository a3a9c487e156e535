#pragma once

#include "client/ui/motion/CurveAnimation.h"

namespace game {

// Scales its object along a curve: 1 is the scale that it had at the first time.
class ScaleAnimation : public CurveAnimation {
public:
    Curve curve;
    Vector3 initScale; // zero until then

    COMPONENT

protected:
    const Curve& curveToPlay() const override { return curve; }
    void show(float value) override;
};

} // namespace game
