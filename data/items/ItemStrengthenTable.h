#pragma once

#include <cstdint>

namespace game {

// How items are strengthened, by grade.
class ItemStrengthenTable {
public:
    // The highest strengthen level of an item; the lowest is 0.
    static constexpr int32_t MaxStrengthen = 20;
};

} // namespace game
