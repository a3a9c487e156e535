/*
 * Checks, prices and raises skills, and resets them together with the masteries. The rules of the
 * skill tree are kept in SkillTreeTable; isPossible adds the gold to them, and learn expects that
 * answer, as it tests nothing itself. Levels, points and quick slots live in TeamInfo, so nothing
 * is stored here.
 */
#include "state/skills/SkillLearning.h"

#include "core/log/Logger.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/parameters/SettingsTable.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "records/team/skills/ShortcutSchema.h"
#include "state/TeamInfo.h"

namespace game {

SkillUpgradeCheckFlag SkillLearning::check(const TeamInfo& team, int32_t skillType) {
    const SkillData* const skill = Data::SkillTable()->GetSkill(team.raceType(), skillType);
    return skill ? Data::SkillTreeTable()->isUpgradable(team, *skill, SkillUpgradeCheckFlag::All)
                 : SkillUpgradeCheckFlag::InvalidSkill;
}

int32_t SkillLearning::priceFrom(int32_t level) {
    return Data::LoadedTable<SettingsTable>().getReqSkillGold(level);
}

bool SkillLearning::isPossible(const TeamInfo& team, int32_t skillType) {
    // The gold is looked at after the tree has allowed the level, so an unknown skill is refused
    // before a price is asked for.
    return check(team, skillType) == SkillUpgradeCheckFlag::None &&
           team.hasPoint(RewardType::Gold, priceFrom(team.getSkillLevel(skillType)));
}

bool SkillLearning::hasAny(const TeamInfo& team) {
    const ChrData* const race = team.chrData();
    if (!race) return false;
    std::vector<const SkillData*> skills = Data::LoadedTable<SkillTable>().GetSkills(race->GetSkillId());
    if (skills.empty()) Logger::Error("Not found skill id, skill id: " + race->GetSkillId().ToString());
    // Default skills are left out, so they cannot make the answer true. An empty list is logged
    // but still goes on to the table.
    std::erase_if(skills, [](const SkillData* each) { return each->isDefault; });
    return Data::LoadedTable<SkillTreeTable>().hasUpgradable(team, skills, SkillUpgradeCheckFlag::All);
}

void SkillLearning::learn(TeamInfo& team, int32_t skillType) {
    // The old level is read once, for both the price and the new level: from 2 to 3 costs
    // priceFrom(2).
    const int32_t level = team.getSkillLevel(skillType);
    team.reducePoint(RewardType::Gold, priceFrom(level));
    team.setSkillLevel(skillType, static_cast<uint8_t>(level + 1));
}

bool SkillLearning::knowsAny(const TeamInfo& team) {
    return team.skillInfo.GetTotalUsedSkillPoints() + team.skillInfo.GetTotalUsedMasteryPoints() > 0;
}

void SkillLearning::forgetAll(TeamInfo& team) {
    team.resetMastery();
    team.resetSkillPoints();
    // Rows in other slots stay.
    std::erase_if(team.shortcuts,
                  [](const auto& row) { return ShortcutSlotIdxUtil::IsSkillSlot(row->slot()); });
}

} // namespace game
