/*
 * Runs a clock along the curve that a subclass supplies and passes each value to its show(). Past
 * the end of a single run it shows the last value, stops or hides, then calls ended().
 */
#include "client/ui/motion/CurveAnimation.h"

#include "client/ui/motion/Repeat.h"
#include "client/ui/motion/SeenTime.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CurveAnimation, Component, style, deactivateObject, autoPlay)

void CurveAnimation::onEnable() {
    if (!autoPlay) return;
    elapsed = 0;
    updating = true;
    apply();
}

void CurveAnimation::apply() {
    elapsed += seenSeconds();
    const Curve& curve = curveToPlay();
    const float length = curve.length();
    if (!Repeat::isOver(style, elapsed, length)) {
        return show(curve.at(Repeat::progress(style, elapsed, length) * length));
    }
    show(curve.at(length));
    if (deactivateObject) {
        object()->setActive(false);
    } else {
        updating = false;
    }
    // Comes last, so that an ended() which shows the object again is not undone above.
    ended();
}

} // namespace game
