/*
 * Turns projectile data into a live projectile through a creator chosen by the name of its kind,
 * and drops prebuilt skills when the table has been loaded.
 */
#include "data/skills/projectiles/ProjectileTable.h"

#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/skills/SkillTable.h"

namespace game {

std::shared_ptr<Projectile> ProjectileTable::create(const ProjectileData& data, Monster& shooter,
                                                    Skill& skill, const SkillProjectileFireData& proj) {
    const ProjectileData::ExtData* const ext = ProjectileKinds::Factory::get(data);
    // Plain projectiles have no kind object, so they need a creator registered as Normal.
    const std::string_view kind = ext ? ext->GetTypeName() : "Normal";
    const auto creator = creators.find(kind);
    if (creator == creators.end()) {
        throw InvalidOperationException(format("There is no creator of {0} projectiles", kind));
    }
    return creator->second(data, shooter, skill, proj);
}

void ProjectileTable::OnPostLoadData(bool loadFromTable) {
    DataTable::OnPostLoadData(loadFromTable);
    // Runs after the base class has finished its own step. There may be no skill table yet, and
    // then there is nothing to clear.
    if (const auto* const skills = Data::GetTable<SkillTable>()) skills->ClearPrebuiltSkills();
}

} // namespace game
