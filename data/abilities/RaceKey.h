#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "core/values/RaceType.h"

namespace game {

// The key of what is numbered within a race, its skills and masteries: "Knight.5".
std::string makeRaceKey(const RaceType& race, int32_t number);

// Throws FormatException for a text without a number.
std::pair<RaceType, int32_t> splitRaceKey(std::string_view key);

} // namespace game
