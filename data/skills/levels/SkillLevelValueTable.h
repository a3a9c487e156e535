#pragma once

#include "data/skills/SkillRowTable.h"
#include "data/skills/levels/SkillLevelValueData.h"

namespace game {

// What the levels of skills change. A skill without a row here is the same at every level.
class SkillLevelValueTable : public SkillRowTable<SkillLevelValueData> {
public:
    // Null when there is none.
    const SkillLevelValueData* getValue(const RaceType& raceType, int32_t skillType) const {
        return GetSkill(raceType, skillType);
    }
    // By race.
    const auto& getValueAll() const { return skillTable; }

    // 0 for a skill without levels.
    int32_t getMaxLevel(const RaceType& raceType, int32_t skillType) const {
        const SkillLevelValueData* const values = getValue(raceType, skillType);
        return values ? static_cast<int32_t>(values->settersByLevel.size()) : 0;
    }
    int32_t getMaxLevel(const SkillRow* skill) const {
        return skill ? getMaxLevel(skill->raceType, skill->skillType) : 0;
    }

    // Also lets skills be built anew.
    void OnPostLoadData(bool loadFromTable) override;
};

} // namespace game
