/*
 * Gives holders a straight way by default: at rate 0.25, a way from 0 to 8 is at 2.
 */
#include "client/battle/presentation/effects/IEffectHolder.h"

namespace game {

bool IEffectHolder::getTrailPos(float rate, const Vector3& startPos, const Vector3& targetPos,
                                Vector3& pos) const {
    pos = Vector3::Lerp(startPos, targetPos, rate);
    return true;
}

} // namespace game
