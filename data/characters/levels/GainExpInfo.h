#pragma once

#include <cstdint>

#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// What a gain of experience made of a character, pet or job.
class GainExpInfo {
public:
    int32_t prevLevel = 0;
    int64_t newExp = 0; // the total after it
    int32_t newLevel = 0;
    int64_t gainExp = 0;
    bool isLevelUp = false;
    float expRate = 1; // by the difference of levels, already part of gainExp
    JSON_MEMBERS(prevLevel, newExp, newLevel, gainExp, isLevelUp, expRate)

    void sync(ISynchronizer& s);
};

} // namespace game
