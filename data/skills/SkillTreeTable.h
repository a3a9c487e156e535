#pragma once

#include "data/framework/DataTable.h"
#include "data/skills/SkillTreeData.h"

namespace game {

class SkillTreeTable : public DataTable<SkillTreeData, std::string> {
public:
    // Null for a skill outside the tree.
    const SkillTreeData* GetSkill(const RaceType& raceType, int32_t skillType) const {
        return Get(SkillData::MakeId(raceType, skillType));
    }
};

} // namespace game
