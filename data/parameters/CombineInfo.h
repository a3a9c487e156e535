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

    // The most pets or vehicles that one request uses up.
    int32_t MaxMaterialNum() const { return reqNum * MaxCombineCount; }
    // The chance with the bonus of a boost scroll, 0.5 for half as much again.
    float CalcProb(float bonusRate) const { return bonusRate > 0 ? (1 + bonusRate) * prob : prob; }

    void sync(ISynchronizer& s);
};

} // namespace game
