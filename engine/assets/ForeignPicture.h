#pragma once

#include <cstdint>
#include <span>

#include "engine/assets/Picture.h"

namespace game {

constexpr int32_t longestForeignSide = 4096; // pixels

// A picture that strangers made, as Picture::read gives it. Throws for one with a longer side before it takes
// memory.
Picture readForeignPicture(std::span<const uint8_t> file, int32_t longestSide = longestForeignSide);

} // namespace game
