/*
 * Writes the curve's value as the alpha of each collected graphic, replacing the alpha it had.
 */
#include "client/ui/motion/AlphaAnimation.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AlphaAnimation, CurveAnimation, alphaCurve, autoRefreshGraphics)

void AlphaAnimation::onEnable() {
    if (autoRefreshGraphics) collect();
    CurveAnimation::onEnable();
}

void AlphaAnimation::collect() {
    const auto found = object()->allInTree<Graphic>();
    graphics_.assign(found.begin(), found.end());
    collected_ = true;
}

void AlphaAnimation::show(float value) {
    // Covers the first value when onEnable() has not collected.
    if (!collected_) collect();
    for (const auto& graphic : graphics_) {
        // Graphics may have been destroyed since they were collected.
        if (graphic) graphic->color.a = value;
    }
}

void AlphaAnimation::ended() {
    const auto call = onComplete; // it may set another
    if (call) call();
}

} // namespace game
