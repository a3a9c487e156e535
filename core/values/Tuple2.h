#pragma once

#include <cstdint>

namespace game {

// A pair of integers that rows and messages carry as one field.
struct Tuple2 {
    int32_t x = 0;
    int32_t y = 0;

    bool operator==(const Tuple2&) const = default;
};

} // namespace game
