/*
 * Creates, fires, advances and removes the projectiles of one unit. A skill's row decides how many
 * there are: one for each direction, one for each unit in its area, or a single one at the target.
 * They are created first and wait in projectiles_ until fireProjectile releases those of one run
 * and timing, and advanceProjectiles then moves them until they are done. The server's projectiles
 * enter through createProjectiles and share that list. Being in the list is what counts as alive,
 * and since listeners may change it at any event, loops go over copies and ask again before they
 * act.
 */
#include <algorithm>
#include <optional>
#include <vector>

#include "battle/monsters/Monster.h"
#include "battle/projectiles/ProjSyncData.h"
#include "battle/projectiles/Projectile.h"
#include "battle/skills/SkillManager.h"
#include "battle/world/BattleWorld.h"
#include "core/log/Logger.h"
#include "core/log/PerfCounter.h"
#include "core/math/PlaneGeometry.h"
#include "core/pools/ListPooled.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/projectiles/ProjectileTable.h"

// How many projectiles a skill fires and at what, and how they are found and end.
namespace game {

namespace {

// Skills that were made without a level, or for another projectile, have no row of their own.
const ProjectileData* rowOf(const SkillProjectileFireData& firedata) {
    const ProjectileData* const own = firedata.projectileData.get();
    // The attached row counts only while its name matches the one to be fired. Otherwise the table
    // is asked by name, and null comes back when it is not loaded.
    if (own && own->name == firedata.projectileName.get()) return own;
    const auto* const table = Data::GetTable<ProjectileTable>();
    return table ? table->Get(firedata.projectileName.get()) : nullptr;
}

std::shared_ptr<Projectile> make(const ProjectileData& data, Monster& shooter, Skill& skill,
                                 const SkillProjectileFireData& firedata) {
    std::shared_ptr<Projectile> projectile;
    // A kind that cannot be made costs only this projectile: the exception ends here, and the null
    // check below logs it together with a create that returned nothing.
    try {
        projectile = ProjectileTable::create(data, shooter, skill, firedata);
    } catch (const InvalidOperationException&) {
        // The row names a kind of projectile that this version does not have.
    }
    if (!projectile) Logger::Error("failed to create projectile " + data.name);
    return projectile;
}

// Towards a place, or along the unit's facing when it stands there.
Vector3 dirTo(const Monster& unit, const Vector3& pos) {
    // That is about 0.32 units: at 0.3 the square is 0.09 and the facing is used, at 0.4 it is
    // 0.16 and the way to the place counts.
    constexpr float samePlace = 0.1f; // squared
    const Vector3 dir = pos - unit.getPos();
    return (dir.sqrMagnitude() < samePlace ? unit.getDirection() : dir).GetNormalized();
}

// A way from the unit, and by how much it is turned from the aim.
struct Direction {
    Vector3 way;
    float angle;
};

// Where a skill shoots that has directions of its own. None for those that shoot at units.
std::optional<std::vector<Direction>> directionsOf(const SkillData& row,
                                                   const SkillProjectileFireData& firedata,
                                                   const Monster& unit, const SkillTarget& target,
                                                   int32_t timingNum) {
    const auto turnedWithUnit = [&](const Vec3& offset) {
        return MathHelper::RotateVector(offset.ToVector3(), unit.getRot());
    };
    // An empty list differs from nullopt: it means directions that happen to be none, so nothing
    // is shot, while nullopt sends the caller on to aim at units.
    std::vector<Direction> all;
    if (!row.rangePivotPosList.empty()) {
        // These offsets come before any angles and follow the unit's facing, not the target. Their
        // length is kept, so it sets how far off the aimed place lies.
        for (const Vec3& offset : row.rangePivotPosList) all.push_back({turnedWithUnit(offset), 0});
        return all;
    }
    const auto& angles = firedata.angles;
    if (!angles.present()) return std::nullopt;
    const Vector3 dir = dirTo(unit, target.getPos(unit.world));
    if (firedata.fireToMulti) {
        // An offset for this timing replaces the way to the target as the middle of the fan.
        // Angles of -15, 0 and 15 then give three projectiles at every timing.
        const Maybe<Vec3> offset = firedata.GetFireOffset(timingNum);
        const Vector3 base = offset.present() ? turnedWithUnit(*offset) : dir;
        for (const float angle : angles) all.push_back({MathHelper::RotateVector(base, angle), angle});
        return all;
    }
    // Here each timing takes one angle instead of all of them, and the minimum of 1 avoids a
    // division by zero when no timings are listed. With three timings and the angles 0 and 30,
    // timing 4 takes index 1 and so 30, while timing 2 lies beyond the angles and goes straight.
    const std::size_t timings = std::max<std::size_t>(firedata.timings.size(), 1);
    const std::size_t idx = static_cast<std::size_t>(timingNum) % timings;
    const float angle = idx < angles.size() ? angles[idx] : 0;
    return std::vector{Direction{MathHelper::RotateVector(dir, angle), angle}};
}

} // namespace

// --- Made ---

SkillManager::Projectiles SkillManager::createProjectile(Skill& skill,
                                                         const SkillProjectileFireData& firedata,
                                                         const SkillTarget& target, int32_t skillRunId,
                                                         int32_t timingNum) {
    Projectiles made;
    const ProjectileData* const data = rowOf(firedata);
    if (!data) return made;
    const auto shoot = [&](const SkillTarget& at, float fireAngle) {
        auto projectile = doCreateProjectile(*data, skill, firedata, at, skillRunId, timingNum, fireAngle);
        if (projectile) made.push_back(std::move(projectile));
    };

    const SkillData& row = skill.getData();
    if (const auto directions = directionsOf(row, firedata, body_, target, timingNum)) {
        // The way is added to the unit's position, so these projectiles aim at a place and not at
        // a unit, even if the skill's target was one.
        for (const auto& [way, angle] : *directions) shoot(SkillTarget(body_.getPos() + way), angle);
    } else if (row.IsTargetable() && firedata.fireToMulti) {
        constexpr float maxAngle = 40;
        ListPooled<Monster*> units;
        // An area without units yields no projectile at all, as there is no falling back on the
        // first target.
        skill.getSkillTargetMobs(body_, target, false, timingNum, units.GetList());
        for (Monster* const unit : units.GetList()) {
            shoot(SkillTarget(unit), MersenneTwister::instance.Next(-maxAngle, maxAngle));
        }
    } else {
        shoot(target, 0);
    }
    return made;
}

std::shared_ptr<Projectile> SkillManager::doCreateProjectile(const ProjectileData& data, Skill& skill,
                                                             const SkillProjectileFireData& firedata,
                                                             const SkillTarget& target, int32_t skillRunId,
                                                             int32_t timingNum, float fireAngle) {
    auto projectile = make(data, body_, skill, firedata);
    if (!projectile) return nullptr;
    // Set up before the event, so that listeners see target, run and timing. It joins the list
    // only afterwards, so isProjectileAlive still says no while they are being told.
    projectile->init(target, skillRunId, timingNum, fireAngle);
    body_.events().onProjectileCreated(*projectile);
    projectiles_.push_back(projectile);
    return projectile;
}

std::shared_ptr<Projectile> SkillManager::makeProjectile(int32_t skillType) {
    Skill* const skill = findSkill(skillType);
    if (!skill || !skill->getData().projectile) return nullptr;
    const SkillProjectileFireData& firedata = *skill->getData().projectile;
    const ProjectileData* const data = rowOf(firedata);
    return data ? make(*data, body_, *skill, firedata) : nullptr;
}

void SkillManager::createProjectiles(int32_t skillType, int32_t timingNum,
                                     const List<std::shared_ptr<ProjSyncData>>& syncDatas) {
    Skill* const skill = findSkill(skillType);
    // Stays the skill's own run when nothing can be read, so that an empty notice still marks the
    // timing as created below.
    int32_t runId = skill ? skill->skillRunId : 0;
    for (const auto& syncData : syncDatas) {
        auto projectile = makeProjectile(skillType);
        // Gives up on the whole notice, since every entry is made from the same skill and row.
        if (!projectile) return;
        if (!syncData || !projectile->Read(syncData->buf.get())) continue;
        runId = projectile->skillRunId();
        const uint64_t targetUid = projectile->target().getMonsterUid();
        // The target is not in this world, so the projectile is dropped. Its run id has been taken
        // already and still decides what follows. A uid of 0 names no unit and passes.
        if (targetUid != 0 && !body_.world.findMonster(targetUid)) continue;
        body_.events().onProjectileCreated(*projectile);
        projectiles_.push_back(std::move(projectile));
    }
    if (!skill) return;
    // If the skill is in run 7 and the projectiles belong to run 6, the ids differ and they are
    // fired at once. If they match, the run is told and fires them at its own time.
    if (skill->skillRunId == runId) {
        skill->setProjectileCreated(timingNum);
    } else if (skill->getData().projectile) {
        // The skill's run has ended here already, so no later frame of it fires these projectiles.
        fireProjectile(*skill, *skill->getData().projectile, SkillTarget::None, runId, timingNum);
    }
}

// --- Fired ---

void SkillManager::fireProjectile(Skill&, const SkillProjectileFireData&, const SkillTarget&,
                                  int32_t skillRunId, int32_t timingNum) {
    ListPooled<std::shared_ptr<Projectile>> known; // whoever hears of it may change the list
    known.AddRange(projectiles_);
    for (const auto& projectile : known.GetList()) {
        // Run id and timing number alone choose the projectiles. The other arguments go unused, as
        // each projectile already carries its target, which is why createProjectiles can pass
        // None.
        if (projectile->skillRunId() != skillRunId || projectile->timingNum() != timingNum) continue;
        // Firing twice is ruled out here, and so is firing one that a listener removed earlier in
        // this loop: the copy keeps it in memory, but it no longer counts.
        if (projectile->fired() || !isProjectileAlive(*projectile)) continue;
        projectile->Fire();
        if (projectile->fired()) {
            body_.events().onProjectileFired(*projectile);
        } else {
            destroyProjectile(*projectile, false); // without a target it would lie there for ever
        }
    }
}

void SkillManager::advanceProjectiles(float deltaTimeOri) {
    if (projectiles_.empty()) return;
    ListPooled<std::shared_ptr<Projectile>> known; // a hit may change the list
    known.AddRange(projectiles_);
    for (const auto& projectile : known.GetList()) {
        if (!isProjectileAlive(*projectile)) continue;
        if (!projectile->isDone()) projectile->advance(deltaTimeOri);
        // Asked again after the advance, so one that arrives now also ends in this frame. Should
        // the advance have removed it already, destroyProjectile finds nothing and raises no
        // second event.
        if (projectile->isDone()) destroyProjectile(*projectile, true);
    }
}

void SkillManager::executeProjectileByServer(int32_t skillType, int32_t timingIdx, int32_t skillRunId) {
    Projectile* const projectile = findProjectile(skillType, skillRunId, timingIdx);
    if (projectile) projectile->executedByServer();
}

// --- Found ---

bool SkillManager::isProjectileAlive(const Projectile& projectile) const {
    // Compares addresses, so the caller must still hold the projectile. Otherwise a new one at the
    // same address could pass for it.
    return std::ranges::any_of(projectiles_, [&](const auto& own) { return own.get() == &projectile; });
}

Projectile* SkillManager::findProjectile(int32_t skillType, int32_t skillRunId, int32_t timingIdx) const {
    for (const auto& projectile : projectiles_) {
        if (projectile->skill().getSkillType() == skillType && projectile->skillRunId() == skillRunId &&
            projectile->timingNum() == timingIdx) {
            // Several projectiles can share one timing, as in a fan. The first in the list is
            // returned, which is the one created earliest.
            return projectile.get();
        }
    }
    return nullptr;
}

// --- Ended ---

void SkillManager::destroyProjectile(Projectile& projectile, bool hit) {
    const auto own = std::ranges::find(projectiles_, &projectile, &std::shared_ptr<Projectile>::get);
    // Already gone, so the event is raised once at most for each projectile.
    if (own == projectiles_.end()) return;
    // Moved out and erased before the event: listeners then no longer find it alive and cannot end
    // it again, while this reference keeps it valid until they are done.
    const std::shared_ptr<Projectile> held = std::move(*own);
    projectiles_.erase(own);
    body_.events().onProjectileDestroyed(*held, hit);
}

void SkillManager::destroyProjectilesUnfired(const Skill& skill, int32_t skillRunId) {
    destroyProjectiles(skill.getSkillType(), skillRunId, true);
}

void SkillManager::destroyProjectiles(int32_t skillType, int32_t skillRunId, bool onlyUnfired) {
    ListPooled<std::shared_ptr<Projectile>> known;
    known.AddRange(projectiles_);
    for (const auto& projectile : known.GetList()) {
        if (projectile->skillRunId() == skillRunId && projectile->skill().getSkillType() == skillType &&
            !(onlyUnfired && projectile->fired())) {
            // Reported as no hit, for these are withdrawn and have not arrived.
            destroyProjectile(*projectile, false);
        }
    }
}

void SkillManager::DestroyAllProjectiles() {
    destroyAllProjectiles(false);
}

void SkillManager::destroyAllProjectiles(bool hit) {
    // The list is emptied before the first event. Listeners thus see none of the old projectiles
    // as alive, and any they create land in the new list and are not destroyed by this loop.
    for (const auto& projectile : std::exchange(projectiles_, {})) {
        body_.events().onProjectileDestroyed(*projectile, hit);
    }
}

} // namespace game
