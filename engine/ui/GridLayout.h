#pragma once

#include "engine/ui/Layout.h"

namespace game {

// Places its children in rows of equal cells.
class GridLayout : public Layout {
public:
    Vector2 cellSize; // 0: that of the first child
    Vector2 spacing{4, 4};
    int32_t fixedColumns = 0; // 0: as many as fit
    float paddingTop = 0;

    int32_t columns() const;
    COMPONENT

protected:
    std::vector<Place> arrange() override;
};

} // namespace game
