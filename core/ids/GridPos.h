#pragma once

#include <cstdint>

namespace game {

// A cell of an integer grid. (-1, -1) is no position.
struct GridPos {
    int32_t X = 0;
    int32_t Y = 0;

    bool operator==(const GridPos&) const = default;
};

} // namespace game
