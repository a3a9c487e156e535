#pragma once

#include <cstdint>
#include <vector>

#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// The experience that a group gains in the chaos dungeon.
class ChaosDungeonParameters {
public:
    // By the number of players and by that of different classes among them; the last rate also counts for
    // more of them.
    std::vector<float> bonusRateByNum = {1, 1, 1.1f, 1.25f, 1.5f};
    std::vector<float> bonusRateByClass = {1, 1, 1.1f, 1.25f, 1.5f};
    JSON_MEMBERS(bonusRateByNum, bonusRateByClass)

    // 0 when there are no rates.
    float GetExpBonusRateByClientNum(int32_t clientsCount) const;
    float GetExpBonusRateByRaceTypes(int32_t raceTypesCount) const;
    // Both together.
    float GetExpBonusRate(int32_t clientsCount, int32_t raceTypesCount) const;

    void sync(ISynchronizer& s);
};

} // namespace game
