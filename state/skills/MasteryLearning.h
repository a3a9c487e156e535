#pragma once

#include <cstdint>
#include <vector>

namespace game {

class MasteryData;
class PointElem;
class TeamInfo;

// How a character raises its masteries, for mastery points and gold.
namespace MasteryLearning {

const MasteryData* find(const TeamInfo& team, int32_t masteryType); // null for one that its class lacks

// What the next level costs. The first level costs as much as the second.
struct Price {
    int32_t points = 0, gold = 0;
};
Price priceFrom(int32_t level);

// Whether it can have the next level and has the price.
bool isPossible(const TeamInfo& team, int32_t masteryType);
// Pays for it and has it then. The gold is added to the list.
void learn(TeamInfo& team, int32_t masteryType, std::vector<PointElem>& points);

} // namespace MasteryLearning
} // namespace game
