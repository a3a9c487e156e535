#pragma once

#include "data/skills/SkillData.h"

namespace game {

// What a character needs to learn a skill: a row of SkillTreeTable.
class SkillTreeData : public IData<std::string> {
public:
    RaceType raceType;
    int32_t skillType = -1; // the SkillData of this race
    int32_t reqLevel = -1;

    std::string GetId() const override { return SkillData::MakeId(raceType, skillType); }
    void sync(ISynchronizer& s) override;
};

} // namespace game
