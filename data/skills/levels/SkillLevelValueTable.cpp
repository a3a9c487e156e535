/*
 * Runs the base table's step after loading, then clears the prebuilt skills if there is a skill
 * table.
 */
#include "data/skills/levels/SkillLevelValueTable.h"

#include "data/framework/Data.h"
#include "data/skills/SkillTable.h"

namespace game {

void SkillLevelValueTable::OnPostLoadData(bool loadFromTable) {
    SkillRowTable::OnPostLoadData(loadFromTable);
    if (const auto* const skills = Data::SkillTable()) skills->ClearPrebuiltSkills();
}

} // namespace game
