/*
 * Places background layers by how far a list is scrolled. Layers keep their last place while the
 * list has no velocity.
 */
#include "client/ui/motion/ParallaxScroll.h"

#include "core/math/MathHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ParallaxScrollElem, Component, min, max)
AUTHORED(ParallaxScroll, Component, elems, optional(mainScroll))

void ParallaxScrollElem::setRate(Vector2 rate) {
    const Vector2 way{MathHelper::Clamp01(rate.x), MathHelper::Clamp01(rate.y)};
    // Each axis goes by itself: from 0 to 100, a rate of 0.25 gives 25.
    Rect::of(*object()).anchoredPosition = min + way * (max - min);
}

void ParallaxScroll::onFrame() {
    if (!mainScroll || mainScroll->velocity == Vector2()) return;
    const Vector2 rate = mainScroll->normalizedPosition();
    for (const auto& elem : elems) {
        if (elem) elem->setRate(rate);
    }
}

} // namespace game
