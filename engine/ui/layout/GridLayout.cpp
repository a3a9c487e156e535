/*
 * Places children in equal cells, row by row or column by column. The number of columns and rows
 * comes from cells, either by a fixed number or by what fits into the inner size, and arrange then
 * spreads the free room by the alignment. A cellSize.x of 0 is replaced in arrange by the first
 * child's size, which then stays.
 */
#include "engine/ui/layout/GridLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(GridLayout, Layout, cellSize, spacing, startAxis, fixedColumns, fixedRows, alignment)

void GridLayout::bare() {
    fitHeight = true;
}

// --- How many ---

int32_t GridLayout::fitting(float room, float cell, float gap) const {
    // The last cell needs no gap after it, so one is added to the room: with room 100, cells of 30
    // and gaps of 5, 105 / 35 = 3.
    const float count = (room + gap) / (cell + gap);
    // The small addition lets 2.9999 count as 3. A result out of range, also from dividing by
    // zero, gives one cell.
    return count > 1 && count < 10'000 ? static_cast<int32_t>(count + 0.001f) : 1;
}

static int32_t divideUp(int32_t count, int32_t by) {
    // Rounds up: 7 by 3 gives 3. No children still give one line.
    return std::max(1, (count + by - 1) / by);
}

int32_t GridLayout::columns() const {
    return cells(static_cast<int32_t>(elements().size())).columns;
}

int32_t GridLayout::perLine() const {
    const Cells one = cells(1);
    return startAxis == Axis::Horizontal ? one.columns : one.rows;
}

GridLayout::Cells GridLayout::cells(int32_t count) const {
    // When both numbers are set, the columns win.
    if (fixedColumns > 0) return {fixedColumns, divideUp(count, fixedColumns)};
    if (fixedRows > 0) return {divideUp(count, fixedRows), fixedRows};
    const Vector2 room = inner();
    if (startAxis == Axis::Vertical) {
        const int32_t rows = fitting(room.y, cellSize.y, spacing.y);
        return {divideUp(count, rows), rows};
    }
    const int32_t columns = fitting(room.x, cellSize.x, spacing.x);
    return {columns, divideUp(count, columns)};
}

// --- How large ---

float GridLayout::length(int32_t cells, float cell, float gap) const {
    return static_cast<float>(cells) * (cell + gap) - gap;
}

// Without a fixed number it takes the width that it gets, at least for one cell.
LayoutSize GridLayout::layoutWidth() {
    const auto count = static_cast<int32_t>(elements().size());
    const auto edges = static_cast<float>(padding.left + padding.right);
    const bool isFixed = fixedColumns > 0 || fixedRows > 0;
    // Without a fixed number it prefers about a square: 7 children ask for 3 columns. The present
    // width is left out, so that the answer doesn't depend on what it is to decide.
    const auto square = static_cast<int32_t>(std::ceil(std::sqrt(count)));
    const int32_t preferred = isFixed ? cells(count).columns : std::max(1, square);
    return {edges + length(isFixed ? preferred : 1, cellSize.x, spacing.x),
            edges + length(preferred, cellSize.x, spacing.x), -1};
}

LayoutSize GridLayout::layoutHeight() {
    const auto count = static_cast<int32_t>(elements().size());
    // When the columns depend on the room, this reads the present width, which must be set first.
    const float height = static_cast<float>(padding.top + padding.bottom) +
                         (count > 0 ? length(cells(count).rows, cellSize.y, spacing.y) : 0);
    return {height, height, -1};
}

std::vector<Layout::Place> GridLayout::arrange() {
    std::vector<Place> places;
    const auto children = elements();
    if (cellSize.x == 0 && !children.empty()) cellSize = preferredSize(*children[0]);
    const auto count = static_cast<int32_t>(children.size());
    const Cells all = cells(count);
    const bool byRows = startAxis == Axis::Horizontal;
    const int32_t across = byRows ? all.columns : all.rows;
    // A single line that isn't full is aligned by the cells it really has: 2 children in 4 columns
    // count as 2.
    const int32_t used = std::min(count, across), lines = divideUp(count, across);
    const Vector2 free = inner() - Vector2(length(byRows ? used : lines, cellSize.x, spacing.x),
                                           length(byRows ? lines : used, cellSize.y, spacing.y));
    // Places count downwards from the top, while an alignment of 1 means the top, hence the 1 - y.
    const Vector2 from = Vector2(padding.left, padding.top) + free * Vector2(alignment.x, 1 - alignment.y);
    for (int32_t i = 0; i < count; ++i) {
        const int32_t step = i % across, line = i / across;
        const Vector2 cell = byRows ? Vector2(step, line) : Vector2(line, step);
        places.push_back({children[i], from + cell * (cellSize + spacing), cellSize});
    }
    return places;
}

} // namespace game
