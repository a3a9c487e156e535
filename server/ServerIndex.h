#pragma once

#include <cstdint>

namespace game {

inline constexpr int32_t serverIdx = 1; // the sample game has one

} // namespace game
