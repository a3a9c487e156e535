#include "data/skills/SkillTable.h"

namespace game {

std::vector<const SkillData*> SkillTable::GetSkills(const RaceType& raceType) const {
    std::vector<const SkillData*> skills;
    for (const SkillData* skill : GetAll()) {
        if (skill->raceType == raceType) skills.push_back(skill);
    }
    return skills;
}

} // namespace game
