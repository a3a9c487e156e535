/*
 * Tells by a cell's distance from the center on each axis whether it can be walked on.
 */
#include "battle/world/RectBoundCollider.h"

#include <cstdlib>

#include "sync/ISynchronizer.h"

namespace game {

bool RectBoundCollider::isMovable(int32_t gx, int32_t gy) const {
    if (!isInArea(gx, gy)) return true;
    // Cells outside are already gone here. A size of 2 and 1 covers 5 by 3 cells, of which the 3
    // in the middle are off the outline.
    const bool onOutline = std::abs(gx - center.X) == size.X || std::abs(gy - center.Y) == size.Y;
    return !filled && !onOutline;
}

bool RectBoundCollider::isInArea(int32_t gx, int32_t gy) const {
    return std::abs(gx - center.X) <= size.X && std::abs(gy - center.Y) <= size.Y;
}

void RectBoundCollider::sync(ISynchronizer& s) {
    s.sync("center", center);
    s.sync("size", size);
    s.sync("filled", filled);
}

} // namespace game
