#pragma once

#include "data/skills/SkillRowTable.h"
#include "data/skills/SkillTreeData.h"
#include "data/skills/SkillUpgradeCheckFlag.h"

namespace game {

class SkillData;
class TeamInfo;

// The skills that characters learn, and in which order.
class SkillTreeTable : public SkillRowTable<SkillTreeData> {
public:
    // The first of these checks that forbids the character to raise the skill by one level, None when all
    // allow it. A skill outside the tree is always an InvalidSkill.
    SkillUpgradeCheckFlag isUpgradable(const TeamInfo& teamInfo, const SkillData& skill,
                                       SkillUpgradeCheckFlag flag) const;
    // Whether any of the skills can be raised.
    bool hasUpgradable(const TeamInfo& teamInfo, const std::vector<const SkillData*>& skills,
                       SkillUpgradeCheckFlag flag) const;

    // Whether the child is the parent or needs it, directly or through others.
    bool IsParentOf(const RaceType& raceType, int32_t parent, int32_t child) const;
};

} // namespace game
