#include "data/skills/projectiles/ProjectileTable.h"

#include "data/framework/Data.h"
#include "data/skills/SkillTable.h"

namespace game {

void ProjectileTable::OnPostLoadData(bool loadFromTable) {
    DataTable::OnPostLoadData(loadFromTable);
    if (const auto* const skills = Data::GetTable<SkillTable>()) skills->ClearPrebuiltSkills();
}

} // namespace game
