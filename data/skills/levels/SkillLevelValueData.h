#pragma once

#include <memory>
#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/skills/SkillRow.h"

namespace game {

class SkillData;
class SkillLevelValueSetters;

// The values of a skill that change with its level: a row of SkillLevelValueTable.
class SkillLevelValueData : public CSVTableDataMultiLine, public SkillRow {
public:
    // From level 1 on. Null for a level that is like the skill without one.
    std::vector<std::shared_ptr<SkillLevelValueSetters>> settersByLevel;

    // A copy of the skill with the values of the level; without them beyond the last one. Levels below 1
    // count as 1.
    std::shared_ptr<SkillData> SetToSkillData(const SkillData& data, int32_t level) const;

    // The first line names the skill. Each further one has a level and what it sets.
    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter& writer) const override;
    void sync(ISynchronizer& s) override;
};

} // namespace game
