#pragma once

#include <cstdint>

#include "data/items/ItemType.h"

namespace game {

class ISynchronizer;

class CraftMaterial {
public:
    ItemType type = ItemType::None;
    int32_t count = 0;

    void sync(ISynchronizer& s);

    bool operator==(const CraftMaterial&) const = default;
};

} // namespace game
