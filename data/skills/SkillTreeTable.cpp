/*
 * Answers whether a character may raise a skill, by comparing its tree node with the team's levels
 * and points, and whether one skill leads to another. isUpgradable makes the checks that are asked
 * for, hasUpgradable repeats it over a list, and IsParentOf walks the required skills.
 */
#include "data/skills/SkillTreeTable.h"

#include <algorithm>

#include "data/framework/Data.h"
#include "data/parameters/SettingsTable.h"
#include "data/skills/SkillData.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "state/TeamInfo.h"

namespace game {

SkillUpgradeCheckFlag SkillTreeTable::isUpgradable(const TeamInfo& teamInfo, const SkillData& skill,
                                                   SkillUpgradeCheckFlag flag) const {
    using enum SkillUpgradeCheckFlag;
    const SkillTreeData* const node = GetSkill(skill.raceType, skill.skillType);
    if (!node) return InvalidSkill;

    const auto asked = [&](SkillUpgradeCheckFlag check) { return (flag & check) != None; };
    // A skill without level values has a maximum of 0, so level 0 already counts as its last.
    const auto atMaxLevel = [&](int32_t skillType) {
        const auto& levels = Data::LoadedTable<SkillLevelValueTable>();
        return teamInfo.getSkillLevel(skillType) >= levels.getMaxLevel(skill.raceType, skillType);
    };
    const auto missesPoints = [&] {
        const auto& settings = Data::LoadedTable<SettingsTable>();
        return teamInfo.getSkillPoint() < settings.getReqSkill(teamInfo.getSkillLevel(skill.skillType));
    };
    // The order decides which reason is given: when ReqLevel and MaxLevel are both asked and both
    // fail, the answer is ReqLevel.
    if (asked(ReqLevel) && teamInfo.level() < node->reqLevel) return ReqLevel;
    if (asked(ReqSkill) && !std::ranges::all_of(node->reqSkills, atMaxLevel)) return ReqSkill;
    if (asked(MaxLevel) && atMaxLevel(skill.skillType)) return MaxLevel;
    if (asked(SkillPoint) && missesPoints()) return SkillPoint;
    return None;
}

bool SkillTreeTable::hasUpgradable(const TeamInfo& teamInfo, const std::vector<const SkillData*>& skills,
                                   SkillUpgradeCheckFlag flag) const {
    // An empty list gives false. The pointers are dereferenced, so none may be null.
    return std::ranges::any_of(skills, [&](const SkillData* skill) {
        return isUpgradable(teamInfo, *skill, flag) == SkillUpgradeCheckFlag::None;
    });
}

bool SkillTreeTable::IsParentOf(const RaceType& raceType, int32_t parent, int32_t child) const {
    std::vector<int32_t> skills = {child}; // with all that it needs, each once
    // Goes by index because push_back may move the elements. No skill is added twice, so the walk
    // ends even if requirements form a circle. If 3 needs 2 and 2 needs 1, child 3 gives the list
    // 3, 2, 1 and finds parent 1.
    for (std::size_t i = 0; i < skills.size(); ++i) {
        if (skills[i] == parent) return true;
        const SkillTreeData* const node = GetSkill(raceType, skills[i]);
        if (!node) continue;
        for (const int32_t required : node->reqSkills) {
            if (std::ranges::find(skills, required) == skills.end()) skills.push_back(required);
        }
    }
    return false;
}

} // namespace game
