#pragma once

#include <cstdint>

namespace game {

// The first draw of a generator with this seed is exactly 1: the end of all weights, and above every chance
// but that of 1.
inline constexpr int32_t topDrawSeed = 14784396;

} // namespace game
