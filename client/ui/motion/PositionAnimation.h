#pragma once

#include <functional>

#include "client/ui/motion/CurveAnimation.h"
#include "core/generic/Enum.h"
#include "engine/ui/Rect.h"

namespace game {

// Moves its object between two places along a curve: 0 is the start, 1 the end.
class PositionAnimation : public CurveAnimation {
public:
    GAME_NESTED_ENUM(PosType, Normal, Anchor) // below its parent, or the anchored position of a rectangle

    PosType posType = PosType::Normal;
    Vector3 startPosition, endPosition;
    Curve positionCurve;
    std::function<void()> onComplete;

    COMPONENT

protected:
    const Curve& curveToPlay() const override { return positionCurve; }
    void show(float value) override;
    void ended() override;
};

} // namespace game
