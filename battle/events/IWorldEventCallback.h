#pragma once

#include <cstdint>
#include <exception>
#include <memory>
#include <string_view>
#include <variant>
#include <vector>

#include "core/math/Vector3.h"
#include "data/skills/MonsterWarpType.h"

namespace game {

class DamageInfo;
class Entity;
class Monster;
class MonsterState;
class OperationResult;
class Projectile;
class Skill;
class SkillOperation;
class SkillTarget;

// Hears what happens in a battle. The operations do nothing, so that a listener implements those that it
// needs.
class IWorldEventCallback {
public:
    using Monsters = std::vector<Monster*>;
    using MonsterStates = std::vector<std::shared_ptr<MonsterState>>;
    // What comes with the event of a projectile: the place of an arrow or stroke of lightning, the target of
    // a missile.
    using ProjectileEventArg = std::variant<Vector3, Monster*>;

    virtual ~IWorldEventCallback() = default;

    // A skill moves a unit to targetPos. Speed is in metres and duration in seconds.
    virtual void onMonsterWarp(MonsterWarpType, Monster&, const Vector3& /*targetPos*/, float /*height*/,
                               float /*duration*/, float /*speed*/) {}
    // The killer may be null.
    virtual void onMonsterDie(Monster&, const DamageInfo&, Monster* /*killer*/) {}
    virtual void onMonsterRevive(Monster&) {} // for the host to raise
    virtual void onMonsterStateAdd(Monster&, MonsterState& /*added*/) {}
    virtual void onMonsterStateRemove(Monster&, const MonsterStates& /*removeds*/) {}

    virtual void onProjectileCreated(Projectile&) {}
    virtual void onProjectileDestroyed(Projectile&, bool /*hit*/) {}
    // Also for each further target of a chain.
    virtual void onProjectileFired(Projectile&) {}
    // "spawnarrow", "spawnlightning" or "spawnmissile"
    virtual void onProjectileEvent(Projectile&, std::string_view /*evt*/, const ProjectileEventArg&) {}

    virtual void onExecuteOperationByProjectile(const SkillOperation&, Monster& /*self*/, const SkillTarget&,
                                                Projectile&) {}
    // pos is the middle of the area.
    virtual void onExecuteOperation(Skill&, const SkillOperation&, Monster& /*self*/,
                                    const Monsters& /*targets*/, const Vector3& /*pos*/) {}
    virtual void onExecuteOperationEffectToTarget(Monster& /*self*/, Skill&, const SkillOperation&,
                                                  int32_t /*skillRunId*/, int32_t /*timingIdx*/,
                                                  Monster& /*tarMob*/) {}
    virtual void onExecuteOperationProcToTarget(Monster& /*self*/, Skill&, const SkillOperation&,
                                                int32_t /*skillRunId*/, int32_t /*timingIdx*/,
                                                Monster& /*tarMob*/, const OperationResult&) {}
    virtual void onGetSkillTargetMobs(Monster& /*body*/, Skill&, const SkillTarget&, int32_t /*timingNum*/,
                                      const Monsters& /*targetMobs*/) {} // for the host to raise

    // An entity's update failed ("entity.update") or its removal ("shouldDespawn"). The frame goes on.
    virtual void onError(Entity&, const std::exception&, std::string_view /*msg*/) {}
};

} // namespace game
