#pragma once

#include <cstdint>

#include "data/items/ItemType.h"

namespace game {

class CSVCells;
class ISynchronizer;

class CraftMaterial {
public:
    static constexpr int32_t MaxCount = 6; // that a row of a table names

    ItemType type = ItemType::None;
    int32_t count = 0;

    bool cells(CSVCells& c);
    void sync(ISynchronizer& s);

    bool operator==(const CraftMaterial&) const = default;
};

} // namespace game
