#pragma once

#include <cstdint>

#include "core/values/Tuple2.h"

namespace game {

// An item that is given with some chance.
class ItemRewardInfo {
public:
    int32_t itemType = 0;
    Tuple2 numItems; // from x to y of them
    int32_t chance = 0;

    ItemRewardInfo() = default;
    ItemRewardInfo(int32_t itemType, int32_t x, int32_t y, int32_t chance)
        : itemType(itemType), numItems(x, y), chance(chance) {}
};

} // namespace game
