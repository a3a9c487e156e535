/*
 * Reads one row of the skill tree from CSV cells and passes its fields through a synchronizer.
 */
#include "data/skills/SkillTreeData.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SkillTreeData::cells(CSVCells& c) {
    c(raceType);
    c(skillType, -1);
    // Rejects the row before its other cells are read: a skill of 0 passes, the default of -1 does
    // not.
    if (raceType == RaceType::None || skillType < 0) return false;
    c(reqLevel, -1);
    c(lineType, LineType::Direct);
    c(midRate);
    c.rest(reqSkills, [&](int32_t& skill) {
        c(skill, -1);
        return skill != -1;
    });
    return true;
}

void SkillTreeData::sync(ISynchronizer& s) {
    s.sync("raceType", raceType);
    s.sync("skillType", skillType);
    s.sync("reqLevel", reqLevel);
    s.syncenum("lineType", lineType);
    s.sync("midRate", midRate);
    s.sync("reqSkills", reqSkills);
}

} // namespace game
