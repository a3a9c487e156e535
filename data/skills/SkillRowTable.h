#pragma once

#include <algorithm>
#include <vector>

#include "data/framework/DataTable.h"

namespace game {

// The base of tables whose rows are SkillRows. It also finds them by race, once its post-load step has run.
template <class Row>
class SkillRowTable : public DataTable<Row, std::string> {
public:
    // The rows of a race in the table's order: none for a race without skills.
    const std::vector<const Row*>& GetSkills(const RaceType& raceType) const {
        static const std::vector<const Row*> none;
        const auto* const skills = skillTable.find(raceType);
        return skills ? *skills : none;
    }

    // Null when the table has none.
    const Row* GetSkill(const RaceType& raceType, int32_t skillType) const {
        const std::vector<const Row*>& skills = GetSkills(raceType);
        const auto skill = std::ranges::find(skills, skillType, &Row::skillType);
        return skill == skills.end() ? nullptr : *skill;
    }

    void OnPostLoadData(bool) override {
        skillTable.clear();
        for (const Row* row : this->GetAll()) skillTable[row->raceType].push_back(row);
    }

protected:
    Dictionary<RaceType, std::vector<const Row*>> skillTable; // in the order of each race's first row
};

} // namespace game
