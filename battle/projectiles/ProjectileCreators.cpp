/*
 * Fills the table that leads from the name of a projectile kind to a function that makes it. The
 * entries are instances of one template, which works because the kinds take the same constructor
 * arguments. The map is filled during static initialisation, so initialisers of globals in other
 * source files cannot count on its entries.
 */
#include "battle/projectiles/BombProjectiles.h"
#include "battle/projectiles/ChainProjectile.h"
#include "battle/projectiles/DirectProjectiles.h"
#include "battle/projectiles/LastingProjectiles.h"
#include "battle/projectiles/PierceProjectile.h"
#include "battle/projectiles/SalvoProjectiles.h"
#include "battle/projectiles/SweepProjectile.h"
#include "data/skills/projectiles/ProjectileTable.h"

namespace game {

namespace {

template <class Kind>
std::shared_ptr<Projectile> make(const ProjectileData& data, Monster& shooter, Skill& skill,
                                 const SkillProjectileFireData& firedata) {
    return std::make_shared<Kind>(data, shooter, skill, firedata);
}

} // namespace

// A new kind needs an entry here. Names are compared with upper and lower case kept apart, and
// std::less<> allows a search by string view without building a string.
std::map<std::string, ProjectileTable::Creator, std::less<>> ProjectileTable::creators{
    {"Normal", make<Projectile_Normal>},
    {"ArrowRain", make<Projectile_ArrowRain>},
    {"BloodSucking", make<Projectile_BloodSucking>},
    {"Chain", make<Projectile_Chain>},
    {"CurvedMissile", make<Projectile_CurvedMissile>},
    {"Dot", make<Projectile_Dot>},
    {"DotSquare", make<Projectile_DotSquare>},
    {"GhostStorm", make<Projectile_GhostStorm>},
    {"Laser", make<Projectile_Laser>},
    {"Lightning", make<Projectile_Lightning>},
    {"Mine", make<Projectile_Mine>},
    {"MultiMissile", make<Projectile_MultiMissile>},
    {"Pierce", make<Projectile_Pierce>},
    {"Tarintus_Skill1", make<Projectile_Tarintus_Skill1>},
    {"ThrowMarble", make<Projectile_ThrowMarble>},
    {"TimeBomb", make<Projectile_TimeBomb>},
};

} // namespace game
