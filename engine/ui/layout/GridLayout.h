#pragma once

#include "core/generic/Enum.h"
#include "engine/ui/layout/Layout.h"

namespace game {

// Places its children in rows of equal cells.
class GridLayout : public Layout {
public:
    GAME_NESTED_ENUM(Axis, Horizontal, Vertical)

    Vector2 cellSize; // 0: that of the first child
    Vector2 spacing{4, 4};
    Axis startAxis = Axis::Horizontal;       // fills row by row, or column by column
    int32_t fixedColumns = 0, fixedRows = 0; // one of them, or neither: as many as fit
    Vector2 alignment{0, 1};                 // of all cells in the group: x 0 left, y 1 top

    int32_t columns() const;
    int32_t perLine() const; // cells of a row, or of a column when it fills these first
    LayoutSize layoutWidth() override;
    LayoutSize layoutHeight() override;
    void bare() override;
    COMPONENT

protected:
    std::vector<Place> arrange() override;

private:
    struct Cells {
        int32_t columns, rows;
    };
    Cells cells(int32_t count) const;
    int32_t fitting(float room, float cell, float gap) const;
    float length(int32_t cells, float cell, float gap) const;
};

} // namespace game
