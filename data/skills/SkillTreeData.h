#pragma once

#include <memory>
#include <vector>

#include "core/generic/Enum.h"
#include "data/csv/CSVTableData.h"
#include "data/skills/SkillRow.h"

namespace game {

// What a character needs to learn a skill, and how the skill tree is drawn there: a row of SkillTreeTable.
class SkillTreeData : public CSVTableData, public SkillRow {
public:
    // The shape of the lines that lead here from the required skills.
    GAME_NESTED_ENUM(LineType, None, Direct, DownSide, SideDown, DownSideDown, SideDownSide)

    LineType lineType = LineType::Direct;
    float midRate = 0;              // where they bend
    int32_t reqLevel = -1;          // of the character
    std::vector<int32_t> reqSkills; // of the same race, each at its last level

    SkillTreeData() { skillType = -1; }

    std::shared_ptr<SkillTreeData> Clone() const { return std::make_shared<SkillTreeData>(*this); }

    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

} // namespace game
