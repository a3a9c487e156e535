#pragma once

#include <array>
#include <cstdint>

#include "data/paths/Dir.h"

namespace game::JPSPlus {

// How far one can walk from a cell in each direction. Positive: so many steps lead to the next jump point,
// where a path may have to turn; in a diagonal direction also to a cell that sees one straight ahead. Else
// there is none, and so many steps, without the sign, lead to the last cell before a wall.
struct JumpDistances {
    std::array<int16_t, DirCount> jumpDistance{};
    // Bit d is set when no step leads in direction d.
    uint8_t blockedDirectionBitfield = 0xFF;

    int32_t GetDistance(Dir dir) const { return jumpDistance[static_cast<int32_t>(dir)]; }

    void SetDistance(Dir dir, int32_t distance) {
        const int32_t bit = 1 << static_cast<int32_t>(dir);
        jumpDistance[static_cast<int32_t>(dir)] = static_cast<int16_t>(distance);
        blockedDirectionBitfield = static_cast<uint8_t>(distance == 0 ? blockedDirectionBitfield | bit
                                                                      : blockedDirectionBitfield & ~bit);
    }

    bool operator==(const JumpDistances&) const = default;
};

} // namespace game::JPSPlus
