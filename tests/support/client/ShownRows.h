#pragma once

#include <vector>

#include "client/ui/lists/SmartGrid.h"

namespace game {

// The rows that a list shows, from the first one on. Those out of sight may have none.
template <class Row>
std::vector<Row*> rowsOf(const SmartGrid& grid) {
    std::vector<Row*> rows;
    for (SceneObject* const each : grid.Objs()) {
        if (each->activeSelf()) rows.push_back(each->get<Row>());
    }
    return rows;
}

} // namespace game
