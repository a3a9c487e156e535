/*
 * Works out a cell size and a column count, then fills rows from the left, top row first.
 */
#include "engine/ui/GridLayout.h"

#include <algorithm>

#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(GridLayout, Layout, cellSize, spacing, fixedColumns, paddingTop)

int32_t GridLayout::columns() const {
    if (fixedColumns > 0) return fixedColumns;
    // The last column needs no spacing after it, so one is added to the width: (212 + 4) / (50 +
    // 4) gives 4 columns.
    const float fitting = (Rect::of(*object()).size().x + spacing.x) / (cellSize.x + spacing.x);
    // A zero divisor gives infinity or NaN, which fails this test and leaves one column.
    return fitting > 1 && fitting < 10'000 ? static_cast<int32_t>(fitting) : 1;
}

std::vector<Layout::Place> GridLayout::arrange() {
    std::vector<Place> places;
    const auto children = object()->children();
    // Must precede columns(), which divides by it. The size is kept, so later changes of the first
    // child don't count.
    if (cellSize.x == 0 && !children.empty()) cellSize = preferredSize(*children[0]);
    const Vector2 step = cellSize + spacing;
    const auto perRow = static_cast<std::size_t>(columns());
    for (SceneObject* child : children) {
        if (!child->activeSelf()) continue;
        const std::size_t column = places.size() % perRow, row = places.size() / perRow;
        places.push_back({child, Vector2(column, row) * step + Vector2(0, paddingTop), cellSize});
    }
    return places;
}

} // namespace game
