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
    // 0 for a skill without levels.
    int32_t getMaxLevel(const RaceType& raceType, int32_t skillType) const {
        const SkillLevelValueData* const values = getValue(raceType, skillType);
        return values ? values->maxLevel : 0;
    }
};

} // namespace game
