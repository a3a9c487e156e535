/*
 * Raises a character's masteries one level at a time. isPossible joins the lookup by race, the
 * maximum level and the price; learn repeats none of these tests, so it must follow a positive
 * answer. Only gold is deducted here, because TeamInfo::getMasteryPoint works out the points left
 * from those used.
 */
#include "state/skills/MasteryLearning.h"

#include <algorithm>

#include "data/abilities/MasteryTable.h"
#include "data/framework/Data.h"
#include "data/parameters/SettingsTable.h"
#include "state/TeamInfo.h"

namespace game {

const MasteryData* MasteryLearning::find(const TeamInfo& team, int32_t masteryType) {
    const auto* const all = Data::LoadedTable<MasteryTable>().GetMasteries(team.raceType());
    // A race without masteries and a type missing from its list both end in null, which isPossible
    // turns into a refusal.
    if (!all) return nullptr;
    const auto found = std::ranges::find(*all, masteryType, &MasteryData::masteryType);
    return found == all->end() ? nullptr : *found;
}

MasteryLearning::Price MasteryLearning::priceFrom(int32_t level) {
    const auto& settings = Data::LoadedTable<SettingsTable>();
    // Levels 0 and 1 are both looked up as 1, level 4 as 4.
    const int32_t counted = std::max(level, 1);
    return {settings.getReqMastery(counted), settings.getReqMasteryGold(counted)};
}

bool MasteryLearning::isPossible(const TeamInfo& team, int32_t masteryType) {
    const MasteryData* const mastery = find(team, masteryType);
    const int32_t level = team.skillInfo.GetMasteryLevel(masteryType);
    if (!mastery || level >= mastery->getMaxLevel()) return false;
    const Price price = priceFrom(level);
    return team.getMasteryPoint() >= price.points && team.hasPoint(RewardType::Gold, price.gold);
}

void MasteryLearning::learn(TeamInfo& team, int32_t masteryType, std::vector<PointElem>& points) {
    const int32_t level = team.skillInfo.GetMasteryLevel(masteryType);
    team.reducePoint(RewardType::Gold, priceFrom(level).gold, points);
    team.skillInfo.SetMasteryLevel(masteryType, level + 1);
}

} // namespace game
