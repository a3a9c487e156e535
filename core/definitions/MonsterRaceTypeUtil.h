#pragma once

#include <cstdint>
#include <string_view>

#include "core/values/RaceType.h"

namespace game::MonsterRaceTypeUtil {

inline bool IsNone(const RaceType& raceType) {
    return raceType == RaceType::None;
}

// The bit that stands for a class of characters; 0 for every other race.
uint32_t GetHeroFlag(std::string_view name);
inline uint32_t GetHeroFlag(const RaceType& raceType) {
    return GetHeroFlag(raceType.rtype());
}

} // namespace game::MonsterRaceTypeUtil
