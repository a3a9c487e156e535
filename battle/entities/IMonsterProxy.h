#pragma once

#include "battle/entities/IEntityProxy.h"
#include "core/math/Vector3.h"

namespace game {

class DamageInfo;
class Monster;
class Skill;
class SkillTarget;

// The view of a unit.
class IMonsterProxy : public IEntityProxy {
public:
    virtual void onMonsterSkillActivated(Monster&, Skill&, const SkillTarget&) {}
    // A hit, or a miss on a living unit. The attacker may be null.
    virtual void onTakeDamage(Monster* /*attacker*/, const DamageInfo&) {}
    virtual void onHeal(float /*healAmount*/) {} // what it really gained
    virtual void onMonsterReviveStart() {}
    virtual void onMonsterReviveEnd() {}
    // Where hits land, as an offset from the unit's position.
    virtual Vector3 getHitEffectPos() const { return Vector3::zero; }
};

} // namespace game
