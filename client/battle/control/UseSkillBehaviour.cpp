/*
 * Brings a unit near enough to its target and then uses one skill on it. Set() chooses skill and
 * target; after that each action() checks that both still exist, walks closer while the distance
 * is too great, waits while the unit is busy, and at last uses the skill. The same steps serve
 * hero and pet: the pet only replaces where it stands and when it may walk, and needs its view for
 * that.
 */
#include "client/battle/control/UseSkillBehaviour.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/projectiles/Projectile.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillManager.h"
#include "client/battle/view/PetProxy.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/WorldProxy.h"
#include "core/math/PlaneGeometry.h"
#include "core/time/GameTime.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/framework/Data.h"
#include "data/skills/SkillData.h"
#include "data/skills/operations/SkillOperation.h"

namespace game {

void UseSkillBehaviour::Set(int32_t skillRunId, const Skill& skill, const SkillTarget& target) {
    skillRunId_ = skillRunId;
    skillType_ = skill.getSkillType();
    target_ = target;
    // Forgets the path to the former target. With none, isTargetMoved() is true, so the first
    // approach gives its order even if the unit is not idle.
    lastTargetPosOfPath_ = {};
}

HeroBehaviour::Status UseSkillBehaviour::action(Monster& hero, SkillUseHandler& useHandler, bool) {
    const Skill* const skill = hero.findSkill(skillType_);
    const Monster* const target = target_.getMonster(hero.world);
    // A target without a monster, such as a place, cannot die and passes this check.
    if (!skill || (target_.hasMonster() && (!target || target->IsDead()))) {
        // On the server the target fell earlier, so the hero has stopped there before he got as far as here.
        if (lastTargetPosOfPath_.present() && !hero.isMoving()) useHandler.stopMove(hero);
        return Status::Failed;
    }
    float maxDist = skill->getData().maxDist, remain = 0;
    // Goes half a unit closer than the skill requires, so that a small step of the target does not
    // put it out of reach: 3 becomes 2.5. A range of 0.5 or less stays as it is, or nothing would
    // be left of it.
    if (maxDist > 0.5f) maxDist -= 0.5f;
    if (!hero.isTargetInDist(place(hero), target_, maxDist, remain)) {
        return approach(hero, useHandler, maxDist);
    }
    // Near enough, but busy, or a blow in flight will do. If the target then falls, the next call
    // fails and the skill is not spent; if it survives, the skill follows.
    if (!hero.isIdle(false) || isAboutToDie(hero)) return Status::Processing;
    return useHandler.useSkill(hero, skillRunId_, skillType_, target_) ? Status::Completed : Status::Failed;
}

// --- The way to the target ---

Vector3 UseSkillBehaviour::place(const Monster& unit) const {
    return unit.getPos();
}
bool UseSkillBehaviour::mayWalk(const Monster& unit) const {
    return unit.getMoveSpeed() > 0 && unit.getMoveDelay() <= 0;
}
// Compares squares: more than 2 means about 1.4 away from where the last path led. A target that
// went 1 along each axis is at exactly 2 and does not count as moved yet.
bool UseSkillBehaviour::isTargetMoved(const Monster& unit) const {
    return !lastTargetPosOfPath_.present() ||
           MathHelper::CalcDist2DSq(*lastTargetPosOfPath_, target_.getPos(unit.world)) > 2;
}

// Orders a new path only when the unit stands idle or the target has left the end of the last one;
// otherwise it would start anew with each call. A unit that may not walk just waits.
HeroBehaviour::Status UseSkillBehaviour::approach(Monster& unit, SkillUseHandler& useHandler, float maxDist) {
    if (mayWalk(unit) && (unit.isIdle(true) || isTargetMoved(unit))) {
        lastTargetPosOfPath_ = target_.getPos(unit.world);
        useHandler.moveToTarget(unit, target_, maxDist);
    }
    return Status::Processing;
}

// --- The hero alone ---

// Whether a plain attack that is on its way can still hit. After two seconds it has missed.
static bool mayStillHit(const Projectile& projectile, const Monster& target) {
    return projectile.skill().isDefault() && projectile.elapsedTicks() <= GameTime::secToTicks(2) &&
           projectile.target().getMonsterUid() == target.getUid();
}

// Works out for each plain attack in flight what it would do to the target, and compares that with
// its health. Blows are not added up: with 100 health left, two of 60 do not count as deadly.
// Players as targets are left out.
bool UseSkillBehaviour::isAboutToDie(Monster& unit) const {
    Monster* const target = target_.getMonster(unit.world);
    if (!target || target->isPlayer()) return false;
    return std::ranges::any_of(unit.getProjectiles(), [&](const auto& each) {
        const auto& blow = each->skill().getData().oper0;
        if (!mayStillHit(*each, *target) || !blow || !blow->damageOp.present()) return false;
        DamageInfo hit(blow->damageOp->attrType, 0, false, false);
        Data::LoadedTable<AbilityCalcParameter>().calcDamage(unit.abilities, hit.attrType,
                                                             blow->damageOp->dmgRate, hit);
        target->calcTakingDamage(&unit, unit.Level(), hit);
        target->decreaseShieldHp(hit, false);
        return target->getCurHp() <= hit.dmg;
    });
}

// --- His pet ---

static const PetProxy* viewOfPet(const Monster& pet) {
    return WorldProxy::instance() ? WorldProxy::instance()->findPetProxyByUid(pet.getUid()) : nullptr;
}

HeroBehaviour::Status UseSkillBehaviourPet::action(Monster& pet, SkillUseHandler& useHandler, bool isIdle) {
    return viewOfPet(pet) ? UseSkillBehaviour::action(pet, useHandler, isIdle) : Status::Failed;
}
Vector3 UseSkillBehaviourPet::place(const Monster& pet) const {
    // Relies on action() having found the view just before; without it this would go through null.
    return viewOfPet(pet)->getPos();
}
bool UseSkillBehaviourPet::mayWalk(const Monster& pet) const {
    // Unlike the hero, a pet is not held back by a move delay.
    return pet.getMoveSpeed() > 0;
}

} // namespace game
