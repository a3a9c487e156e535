#pragma once

#include <cstdint>
#include <string_view>

namespace game {

// What a group leaves free along its edges.
struct Padding {
    int32_t left = 0, right = 0, top = 0, bottom = 0;

    static Padding all(int32_t width) { return {width, width, width, width}; }
    // "10" all around, or "left right top bottom".
    static Padding Parse(std::string_view text);
    bool operator==(const Padding&) const = default;
};

} // namespace game
