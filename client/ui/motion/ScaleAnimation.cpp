/*
 * Multiplies the remembered scale, not the present one, by the curve's value, so frames do not
 * build on each other.
 */
#include "client/ui/motion/ScaleAnimation.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ScaleAnimation, CurveAnimation, curve, initScale)

void ScaleAnimation::show(float value) {
    if (initScale == Vector3::zero) initScale = object()->localScale();
    object()->setLocalScale(initScale * value);
}

} // namespace game
