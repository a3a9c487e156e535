#pragma once

#include <cstdint>

namespace game {

// The tiers of items.
class ItemTierTable {
public:
    // The highest tier of an item; the lowest is 0.
    static constexpr int32_t MaxTier = 10;
};

} // namespace game
