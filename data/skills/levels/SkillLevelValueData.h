#pragma once

#include <memory>

#include "data/skills/SkillRow.h"

namespace game {

class SkillData;

// The values of a skill that change with its level: a row of SkillLevelValueTable.
class SkillLevelValueData : public SkillRow {
public:
    int32_t maxLevel = 0;

    // A copy of the skill with the values of the level.
    std::shared_ptr<SkillData> SetToSkillData(const SkillData& data, int32_t level) const;

    void sync(ISynchronizer& s) override;
};

} // namespace game
