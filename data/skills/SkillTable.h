#pragma once

#include <vector>

#include "data/framework/DataTable.h"
#include "data/skills/SkillData.h"

namespace game {

// The skills of all races, of players and monsters alike.
class SkillTable : public DataTable<SkillData, std::string> {
public:
    // In the table's order.
    std::vector<const SkillData*> GetSkills(const RaceType& raceType) const;
};

} // namespace game
