#pragma once

#include <algorithm>

#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"
#include "state/bag/Inventory.h"

namespace game {

// Sorts things by how good they are for a character of that level.
inline void sortByRating(Inventory::Items& items, int32_t level, bool worstFirst) {
    std::ranges::stable_sort(items, [=](const auto& a, const auto& b) {
        return ItemTable::CompareTo(level, *a, *b, worstFirst) < 0;
    });
}

} // namespace game
