#pragma once

#include <cstdint>
#include <vector>

namespace game {

// A small picture for the atlas: red, green, blue and opacity of its pixels, from the top row down.
struct Drawing {
    // Where its upper left corner is, so many pixels to the right of its place and above it.
    int32_t left = 0, top = 0;
    int32_t width = 0, height = 0;
    std::vector<uint8_t> pixels;
};

} // namespace game
