/*
 * Turns curve values into places and calls onComplete at the end of a single run.
 */
#include "client/ui/motion/PositionAnimation.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PositionAnimation, CurveAnimation, posType, startPosition, endPosition, positionCurve)

void PositionAnimation::show(float value) {
    // Unclamped, so a curve may swing past its ends: 1.1 lies a tenth of the way beyond
    // endPosition.
    const Vector3 place = Vector3::LerpUnclamped(startPosition, endPosition, value);
    if (posType == PosType::Normal) {
        object()->setLocalPosition(place);
    } else if (auto* rect = object()->get<Rect>()) {
        rect->anchoredPosition = place;
    }
}

void PositionAnimation::ended() {
    const auto call = onComplete; // it may set another
    if (call) call();
}

} // namespace game
