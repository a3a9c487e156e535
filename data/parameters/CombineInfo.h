#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/items/GradeType.h"
#include "data/items/ItemType.h"

namespace game {

class ISynchronizer;

// How pets or vehicles of one grade combine into a better one.
class CombineInfo {
public:
    GradeType grade = GradeType::None;
    float prob = 0;               // of success, 1 for certain
    Text failRewardId;            // the RewardTable row that a failure gives
    int32_t reqNum = 4;           // used up by one attempt
    int32_t MaxCombineCount = 10; // attempts in one request
    List<ItemType> boostScrolls;  // items that raise the chance
    JSON_MEMBERS(grade, prob, failRewardId, reqNum, MaxCombineCount, boostScrolls)

    void sync(ISynchronizer& s);
};

} // namespace game
