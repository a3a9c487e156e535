/*
 * Applies the outcome of skills to units. Operations told by the server come in through the two
 * ByServer methods, which pass them on to the skill or the skill manager. executeOperationResult
 * takes one result, whose parts are all optional, and hands them to the state, damage, warp and
 * heal code in a fixed order. Special effects go first, through ExecuteSpecial, so a removal
 * cannot hit what the same result adds.
 */
#include "battle/monsters/IAggro.h"
#include "battle/monsters/Monster.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/StateManager.h"
#include "battle/world/BattleWorld.h"
#include "core/log/PerfCounter.h"
#include "data/combat/DamageInfo.h"
#include "data/combat/SpecialEffectInfo.h"
#include "data/skills/MonsterSkillTriggerType.h"
#include "data/skills/WarpInfo.h"
#include "data/states/AbnormalStateInfo.h"
#include "data/states/Dot.h"

// What skills did to a unit, worked out here or told by the server.
namespace game {

void Monster::executeSkillOperationByServer(int32_t skillType, int32_t operNum, int32_t timingIdx,
                                            int32_t skillRunId, Monster& target, OperationResult& result) {
    Skill* const skill = findSkill(skillType);
    if (!skill) return;
    // Set before the operation runs, so whatever that causes already finds this unit as the
    // attacker. If the skill is unknown, the target is left untouched.
    target.attackerId = getUid();
    skill->executeOperationByServer(operNum, timingIdx, skillRunId, target, result);
}

void Monster::executeProjectileByServer(int32_t skillType, int32_t timingIdx, int32_t skillRunId) {
    skillMgr->executeProjectileByServer(skillType, timingIdx, skillRunId);
}

// The order counts: a deadly hit ends the damage over time that came with it.
void Monster::executeOperationResult(Monster* skillExecuter, OperationResult* result, bool byServer) {
    if (!result) return;
    const auto section = world.pf().Enter("executeOperationResult");
    if (result->specialEffect) ExecuteSpecial(skillExecuter, *result->specialEffect);
    if (result->dot) addDot(skillExecuter, *result->dot);
    if (result->selfDmg) takeDamage(skillExecuter, *result->selfDmg, false, byServer);
    // Comes after selfDmg, so a unit that this damage has killed gets no new state.
    for (const auto& state : {result->abnormalState, result->abnormalState2}) {
        if (state && !IsDead()) stateManager->addSkillState(*state);
    }
    if (DamageInfo* const dmgInfo = result->dmgInfo.get()) {
        if (dmgInfo->miss) {
            // The reaction to the evaded hit is chosen before missDamage deals with the miss.
            skillMgr->selectAndExecuteReactionSkill(MonsterSkillTriggerType::OnEvade, skillExecuter,
                                                    AttributeType::None);
            missDamage(skillExecuter, *dmgInfo);
        } else if (skillExecuter != this) {
            // Not reached when the unit is its own executer; damage to itself comes as selfDmg. A
            // null executer counts as somebody else.
            takeDamage(skillExecuter, *dmgInfo, true, byServer);
        }
    }
    if (const WarpInfo* const warp = result->warpInfo.get()) {
        warpTo(warp->type, warp->warpPos, warp->height, warp->duration, warp->speed);
        // A warp can lengthen the delays but not shorten them: with 0.8 left in moveDelay_ and an
        // actionDelay of 0.5, the 0.8 stays. The two are compared one by one, as they can differ.
        if (warp->actionDelay > actionDelay_) setActionDelay(warp->actionDelay);
        if (warp->actionDelay > moveDelay_) setMoveDelay(warp->actionDelay);
    }
    if (result->healAmount > 0) Heal(result->healAmount);
}

// skillExecuter may be null; only Taunt makes use of it.
void Monster::ExecuteSpecial(Monster* skillExecuter, const SpecialEffectInfo& info) {
    switch (info.type) {
        case SpecialEffectType::None:
            break;
        case SpecialEffectType::RemoveShield:
            removeShieldAll();
            break;
        case SpecialEffectType::RemoveGoodBufs:
            removeGoodBufs();
            break;
        case SpecialEffectType::RemoveBadBufs:
            removeBadBufs();
            break;
        case SpecialEffectType::ConvertHpToMp:
            convertHpToMp(info.arg0, info.arg1);
            break;
        case SpecialEffectType::ReduceDebuffTime:
            reduceDebuffTime(info.arg0);
            break;
        case SpecialEffectType::RemoveAllDotDmg:
            removeAllDotDmg();
            break;
        case SpecialEffectType::Taunt:
            // Without an executer the aggro stays as it is. Otherwise it is cleared first, so that
            // the executer is added to an empty list; clearing afterwards would wipe out the taunt
            // as well.
            if (!skillExecuter) break;
            aggro().Clear(*this);
            aggro().AddAggro(*this, skillExecuter, AggroType::Taunt);
            break;
        case SpecialEffectType::RemoveAbnormal:
            removeAbnormal(info.arg0);
            break;
    }
}

} // namespace game
