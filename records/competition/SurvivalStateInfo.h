#pragma once

#include <cstdint>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"

namespace game {

GAME_ENUM(SurvivalState, Waiting = 1, Open, Reward)

// A survival contest.
struct SurvivalStateInfo {
    Text survivalUid;
    int32_t magicAttrType = 0; // an AttributeType
    int32_t randSeed = 0;
    int32_t state = 0; // a SurvivalState
    int64_t lastStateUpdateTime = 0;
    int32_t score = 0;
    std::vector<int32_t> records;
    int32_t round = 0;
};

// A row of its ranking.
struct SurvivalRankInfo {
    Text teamName;
    int32_t round = 0;
    int32_t score = 0;
};

} // namespace game
