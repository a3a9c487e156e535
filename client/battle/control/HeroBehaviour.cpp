#include "client/battle/control/HeroBehaviour.h"

#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/SkillUseHandler.h"
#include "core/math/PlaneGeometry.h"
#include "data/skills/SkillData.h"

namespace game {

bool HeroBehaviour::checkIdle(const Monster& hero) const {
    return !hero.isMovingDesired() && hero.isIdle(true) && !hero.HasCmd();
}

void HeroBehaviour::start(Monster&, SkillUseHandler&, HeroController&) {
    started_ = true;
}

// By an order, which the server hears: stopped here alone, he would walk on there.
void HeroBehaviour::stop(Monster* hero, SkillUseHandler& useHandler) {
    if (hero && hero->isMoving()) useHandler.stopMove(*hero);
}

// --- A way ---

bool MoveToBehaviour::checkIdle(const Monster& hero) const {
    return !hero.isMovingDesired() && hero.isIdle(true);
}

HeroBehaviour::Status MoveToBehaviour::action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) {
    if (!isIdle) return Status::Processing;
    const Vector3 target = hero.world.getNearestMovablePosFromImmovable(pos_, hero.getPos());
    if (MathHelper::IsNear2d(hero.getPos(), target, distToTarget_)) return Status::Completed;
    useHandler.moveTo(hero, target, distToTarget_, searchEnemy_);
    return Status::Processing;
}

// --- A skill ---

void UseSkillBehaviour::Set(int32_t skillRunId, const Skill& skill, const SkillTarget& target) {
    skillRunId_ = skillRunId;
    skillType_ = skill.getSkillType();
    target_ = target;
    lastTargetPosOfPath_ = {};
}

HeroBehaviour::Status UseSkillBehaviour::action(Monster& hero, SkillUseHandler& useHandler, bool) {
    const Skill* const skill = hero.findSkill(skillType_);
    const Monster* const target = target_.getMonster(hero.world);
    if (!skill || (target_.hasMonster() && (!target || target->IsDead()))) return Status::Failed;
    float maxDist = skill->getData().maxDist, remain = 0;
    if (maxDist > 0.5f) maxDist -= 0.5f;
    if (!hero.isTargetInDist(hero.getPos(), target_, maxDist, remain)) {
        return approach(hero, useHandler, maxDist);
    }
    if (!hero.isIdle(false)) return Status::Processing;
    return useHandler.useSkill(hero, skillRunId_, skillType_, target_) ? Status::Completed : Status::Failed;
}

HeroBehaviour::Status UseSkillBehaviour::approach(Monster& hero, SkillUseHandler& useHandler, float maxDist) {
    const Vector3 now = target_.getPos(hero.world);
    const bool isTargetMoved =
        !lastTargetPosOfPath_.present() || MathHelper::CalcDist2DSq(*lastTargetPosOfPath_, now) > 2;
    const bool isBusy = !hero.isIdle(true) && !isTargetMoved;
    if (hero.getMoveSpeed() > 0 && !isBusy && hero.getMoveDelay() <= 0) {
        lastTargetPosOfPath_ = now;
        useHandler.moveToTarget(hero, target_, maxDist);
    }
    return Status::Processing;
}

} // namespace game
