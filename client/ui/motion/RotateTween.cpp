/*
 * Sets the object's angles from the shared tween clock, then hides it or disables itself when a
 * single run is over.
 */
#include "client/ui/motion/RotateTween.h"

#include <cmath>

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(RotateTween, TransformTween, s, e)

void RotateTween::setDuration(float dur) {
    // Keeps the share of the run: 0.5 of 2 seconds becomes 1 of 4.
    elapsed = duration > 0 ? std::fmod(elapsed, duration) / duration * dur : 0;
    duration = dur;
}

void RotateTween::onFrame() {
    if (duration < 0) duration = 1;
    const bool over = advance();
    if (!over || duration == 0) {
        object()->setLocalRotation(Quaternion::Euler(Vector3::LerpUnclamped(s, e, way())));
    }
    if (!over) return;
    if (hideOnFinish) {
        object()->setActive(false);
    } else {
        setEnabled(false);
    }
}

} // namespace game
