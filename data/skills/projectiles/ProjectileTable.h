#pragma once

#include <functional>
#include <map>

#include "data/framework/DataTable.h"
#include "data/skills/projectiles/ProjectileData.h"

namespace game {

class Monster;
class Projectile;
class Skill;
class SkillProjectileFireData;

class ProjectileTable : public DataTable<ProjectileData, std::string> {
public:
    // Makes the battle's projectile for a row, which `shooter` fires with `skill`, as `proj` has it. Throws
    // InvalidOperationException for a kind without a creator.
    static std::shared_ptr<Projectile> create(const ProjectileData& data, Monster& shooter, Skill& skill,
                                              const SkillProjectileFireData& proj);

    // What makes the projectiles of each kind, by its type name, and the plain ones as "Normal".
    using Creator = std::function<std::shared_ptr<Projectile>(const ProjectileData&, Monster&, Skill&,
                                                              const SkillProjectileFireData&)>;
    static std::map<std::string, Creator, std::less<>> creators;

    // Skills that were built before are built anew.
    void OnPostLoadData(bool loadFromTable) override;
};

} // namespace game
