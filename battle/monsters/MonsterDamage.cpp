/*
 * Carries a hit from raw damage to lost HP and, if it comes to that, to death. calcTakingDamage
 * only works out the amount; doTakeDamage then lets shields take their part, decreaseHp lowers the
 * HP and runs reaction skills, and dead() cleans up, with didDead_ keeping it from running twice.
 * Damage over time takes the same two steps in DoDotDamage. The server decides: a hit without
 * byServer is dropped, and on a client shields and death follow what the hit reports.
 */
#include <cmath>

#include "battle/entities/IMonsterProxy.h"
#include "battle/monsters/IAggro.h"
#include "battle/monsters/IBrain.h"
#include "battle/monsters/Monster.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/MonsterShield.h"
#include "battle/states/StateManager.h"
#include "battle/world/BattleWorld.h"
#include "core/definitions/Global.h"
#include "core/log/PerfCounter.h"
#include "core/log/StepLog.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/combat/DamageInfo.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "data/skills/MonsterSkillTriggerType.h"
#include "data/states/Dot.h"
#include "records/units/MonsterInfo.h"
#include "records/units/MonsterType.h"

// The hits that a unit takes: its defences, shields, damage over time, death and revival.
namespace game {

using enum MonsterAbilityType;

namespace {

constexpr std::string_view stepLog = "takedamage";

// Takes what the defender absorbs off a hit.
void absorb(const MonsterAbilityContext& defender, const MonsterAbilityContext* attacker, DamageInfo& hit) {
    // A rate of 0.4 against an ignore of 0.25 absorbs 0.4 * 0.75 = 0.3. The cap at 1 keeps the
    // remaining share from going below 0.
    const auto part = [&](MonsterAbilityType rate, MonsterAbilityType ignore) {
        const float ignored = attacker ? attacker->getAbility(ignore) : 0;
        return std::min(defender.getAbility(rate) * (1 - ignored), 1.0f);
    };
    const float ofKind = hit.attrType == AttributeType::Physical
                             ? part(AllPhysicalDamAbsorbRate, AllPhysicalDamAbsorbRateIgnore)
                             : part(AllMagicDamAbsorbRate, AllMagicDamAbsorbRateIgnore);
    const float ofAll = part(AllDamAbsorbRate, AllDamAbsorbRateIgnore);
    // The shares multiply and do not add up: 0.3 and 0.2 keep 0.7 * 0.8 = 0.56, so 100 becomes 56.
    // Negative rates can push this past 1, and such a hit is then left as it is.
    const float kept = (1 - ofKind) * (1 - ofAll);
    if (kept >= 1 || hit.attrType == AttributeType::System) return;
    StepLog::log(stepLog, "absorbRate1:{0} absorbRate2:{1}  absorbed: {2}", ofKind, ofAll,
                 hit.dmg - hit.dmg * kept);
    hit.dmg *= kept;
}

} // namespace

bool Monster::TestNoDecreaseHp = false;

// --- Defences ---

void Monster::calcTakingDamage(const Monster* attacker, int32_t attackerLv, DamageInfo& dmgInfo) const {
    if (dmgInfo.dmg <= 0) return;
    // Every positive hit on a tower counts 1, whatever the attacker, the rates or an Immune state.
    if (monsterType() == MonsterType::CastleTower) {
        dmgInfo.dmg = 1;
        return;
    }
    StepLog::log(stepLog, "{0} Lv{1} -> {2} Lv{3}  initDmg: {4}  {5}",
                 attacker ? attacker->getInfo()->raceType.ToString() : "null", attackerLv, info_->raceType,
                 Level(), dmgInfo.dmg, dmgInfo.isCritical ? "Critical" : "Normal");
    const auto& formulas = Data::LoadedTable<AbilityCalcParameter>();
    const MonsterAbilityContext* const attack = attacker ? &attacker->abilities : nullptr;
    const bool immune = checkState(MonsterStateType::Immune);

    if (attacker) {
        const float raceRate = attacker->getDamageChangeRateByRaceGroup(info_->raceGroup);
        // 0 stands for no change, not for no damage. Any other rate is the whole factor: 1.2 turns
        // 100 into 120.
        if (raceRate != 0) dmgInfo.dmg *= raceRate;
    }
    if (checkState(MonsterStateType::Berserker)) {
        dmgInfo.dmg *= 1 + Data::LoadedTable<BattleParameter>().berserkerStateDamRate;
    }
    absorb(abilities, attack, dmgInfo);

    const bool attackerIsPlayer =
        attacker && (attacker->isPlayer() || attacker->isPet() || attacker->ownerId() != 0);
    formulas.calcReducedDamageByDef(
        {DamageInfo::GetCorrectionType(attacker, this), DamageInfo::GetCorrectionDamage(attacker, this)},
        dmgInfo, attackerLv, abilities, attack);
    // The minimum of 1 holds for this step only: with an AllTakenDmgRate of -0.5 it becomes 0.5,
    // which the rounding at the end can turn into 0.
    dmgInfo.dmg = immune ? 0 : std::max(dmgInfo.dmg, 1.0f);

    // Rates below -1 do not turn a hit into a gift.
    dmgInfo.dmg *= std::max(1 + abilities.getAbility(AllTakenDmgRate), 0.0f);
    // The defender's ignore rate shrinks the bonus: 0.5 against 0.2 gives 0.4, so 100 becomes 140.
    // A bonus of 0 or less is not applied.
    const float boost =
        attack ? (1 - abilities.getAbility(AllDamRateIgnore)) * attack->getAbility(AllDamRate) : 0;
    if (boost > 0) dmgInfo.dmg *= 1 + boost;
    formulas.calcDamageByLevelDiff(dmgInfo, attackerLv, Level(), attackerIsPlayer, isPlayer());

    // Replaces the amount worked out above by the full maximum HP, except against Immune. Shields
    // still take their part later, in doTakeDamage.
    if (attacker && !immune && attacker->checkState(MonsterStateType::OnePunch)) {
        dmgInfo.dmg = std::max(abilities.getAbility(MaxHp), 0.0f);
    }
    dmgInfo.dmg = std::floor(dmgInfo.dmg);
}

float Monster::getDamageChangeRateByRaceGroup(MonsterRaceGroupType groupType) const {
    constexpr int32_t first = static_cast<int32_t>(Race_Human), last = static_cast<int32_t>(Race_Giant);
    // Maps group 1 to Race_Human, group 2 to the enumerator after it and so on, so both enums must
    // keep the same order. A group outside the range gives 0, which calcTakingDamage takes as no
    // change.
    const int32_t ability = static_cast<int32_t>(groupType) + first - 1;
    return ability < first || ability > last ? 0 : abilities.getAbility(MonsterAbilityType{ability});
}

void Monster::ConvertDefaultAttackAttr(AttributeType& attrType) const {
    if (info_->defaultAttackAttrType != AttributeType::None) attrType = info_->defaultAttackAttrType;
}

// --- A hit ---

void Monster::takeDamage(Monster* attacker, DamageInfo& dmgInfo, bool doReaction, bool byServer) {
    doTakeDamage(attacker, dmgInfo, doReaction, byServer);
}

void Monster::takeDamage(int32_t, DamageInfo& dmgInfo, bool doReaction, bool byServer) {
    doTakeDamage(nullptr, dmgInfo, doReaction, byServer);
}

void Monster::doTakeDamage(Monster* attacker, DamageInfo& dmgInfo, bool doReaction, bool byServer) {
    const bool ofSystem = dmgInfo.attrType == AttributeType::System;
    // A unit cannot hurt itself through here except with the System attribute, which also passes
    // by the shields on the server.
    if (!byServer || IsDead() || (attacker == this && !ofSystem)) return;
    if (brain_ && brain_->isPartyFollowing()) doReaction = false;
    if (isRiding()) rideOn({});
    if (attacker && isIdle(true)) setDir(attacker->getPos() - getPos());
    if (checkState(MonsterStateType::Sleep)) removeState(MonsterStateType::Sleep);

    if (!world.isServer) {
        // The server's shields have taken their part off the hit already. Those here only follow.
        DamageInfo absorbed = dmgInfo;
        absorbed.dmg = dmgInfo.shieldDmg;
        decreaseShieldHp(absorbed, true);
    } else if (!ofSystem) {
        decreaseShieldHp(dmgInfo, true);
    }
    // Cleared here because a hit that the shields took whole never reaches decreaseHp, which would
    // otherwise set it.
    dmgInfo.realDmg = 0;
    if (dmgInfo.dmg > 0) decreaseHp(attacker, dmgInfo, doReaction, false);
    if (doReaction) stateManager->updateEvent(MonsterStateEventType::OnBeAttacked, attacker);

    if (world.isServer) {
        dmgInfo.targetIsDead = IsDead();
    } else if (!dmgInfo.targetIsDead && IsDead()) {
        curHp_ = 1; // it lives as long as the server says so
    }
    skillMgr->fireOnDamage(attacker, dmgInfo);
    if (const auto proxy = getProxy<IMonsterProxy>()) proxy->onTakeDamage(attacker, dmgInfo);
    // Comes after the reaction skills and listeners; one of them may have handled the death
    // already, hence the look at didDead_.
    if (IsDead() && !didDead_) dead(dmgInfo, attacker);
}

void Monster::missDamage(Monster* attacker, const DamageInfo& dmgInfo) {
    const auto proxy = getProxy<IMonsterProxy>();
    if (proxy && !IsDead()) proxy->onTakeDamage(attacker, dmgInfo);
}

// Spends the shields in the order of the states: 100 damage on shields of 30 and 50 leaves dmg 20
// and shieldDmg 80. Without realDamage the shields keep their HP, but dmgInfo is still changed, so
// a mere trial needs a copy.
bool Monster::decreaseShieldHp(DamageInfo& dmgInfo, bool realDamage) {
    hpChanged_ = true;
    dmgInfo.shieldDmg = 0;
    bool shielded = false;
    for (const auto& state : getAllState()) {
        MonsterShield* const shield = state->shield.get();
        if (!shield || shield->hp <= 0 || !shield->isDamagedBy(dmgInfo.attrType)) continue;
        const float absorbed = std::min(shield->hp, dmgInfo.dmg);
        if (realDamage) shield->hp -= absorbed;
        dmgInfo.shieldType = shield->shieldType;
        dmgInfo.dmg -= absorbed;
        dmgInfo.shieldDmg += absorbed;
        shielded = true;
    }
    return shielded;
}

void Monster::decreaseHp(Monster* attacker, DamageInfo& dmgInfo, bool doReaction, bool noDead) {
    hpChanged_ = true;
    dmgInfo.realDmg = 0;
    if (dmgInfo.dmg <= 0 || TestNoDecreaseHp) return;

    // With 50 HP and a hit of 80, an immortal unit loses 49; for any other realDmg is the full 80.
    dmgInfo.realDmg = dmgInfo.dmg;
    // A unit with less than 1 HP counts as dead, so one that cannot die keeps 1.
    if (immortal || noDead) dmgInfo.realDmg = std::min(dmgInfo.dmg, curHp_ - 1);
    setCurHp(curHp_ - dmgInfo.realDmg);

    if (!doReaction) return;
    const auto react = [&](MonsterSkillTriggerType trigger) {
        return skillMgr->selectAndExecuteReactionSkill(trigger, attacker, dmgInfo.attrType);
    };
    // The HP is already lowered, so IsDead includes this hit. LowHpOrDeadTrigger is tried only
    // when OnDead brought no reaction.
    if (!IsDead()) {
        react(MonsterSkillTriggerType::OnDamaged);
    } else if (!react(MonsterSkillTriggerType::OnDead)) {
        react(MonsterSkillTriggerType::LowHpOrDeadTrigger);
    }
}

// --- Shields ---

MonsterState* Monster::hasShield() const {
    for (const auto& state : getAllState()) {
        if (state->shield && state->shield->hp > 0) return state.get();
    }
    return nullptr;
}

MonsterState* Monster::hasShield(ShieldType type) const {
    for (const auto& state : getAllState()) {
        if (state->shield && state->shield->hp > 0 && state->shield->shieldType == type) return state.get();
    }
    return nullptr;
}

void Monster::removeShieldAll() {
    stateManager->removeAllShields();
}

// --- Healing and mana ---

float Monster::increaseHp(float amount) {
    if (IsDead()) return 0; // only a revival helps
    hpChanged_ = true;
    const float most = std::max(maxHp_, curHp_); // a state may have lowered the maximum
    // At 950 of 1000, healing 80 applies 50. At 900 with a maximum lowered to 800, most is 900, so
    // nothing is added and nothing is lost.
    const float applied = std::min(amount, most - curHp_);
    setCurHp(std::min(curHp_ + amount, most));
    return applied;
}

float Monster::increaseMp(float amount) {
    const float most = std::max(maxMp_, curMp_);
    const float applied = std::min(amount, most - curMp_);
    setCurMp(std::min(curMp_ + amount, most));
    return applied;
}

bool Monster::decreaseMp(float mp) {
    if (curMp_ < mp) return false;
    setCurMp(curMp_ - mp);
    return true;
}

void Monster::Heal(float amount) {
    if (IsDead()) return;
    const float applied = increaseHp(amount);
    if (const auto proxy = getProxy<IMonsterProxy>()) proxy->onHeal(applied);
}

// The last argument of decreaseHp keeps the unit alive: at 100 HP a rate of 1 costs 99. The mana
// gained depends on maxMp_ alone, not on the HP paid.
void Monster::convertHpToMp(float hpRate, float mpRate) {
    DamageInfo cost(AttributeType::None, curHp_ * hpRate, false, false);
    decreaseHp(this, cost, false, true);
    increaseMp(maxMp_ * mpRate);
}

// --- Damage and healing over time ---

void Monster::addDot(Monster* skillExecuter, const Dot& dot) {
    if (IsDead()) return;
    const int32_t slot = LimitDotsMaxCount();
    if (IsDead()) return; // of the one that had to make room
    auto own = std::make_shared<Dot>(dot);
    if (slot < 0) {
        dots_.push_back(std::move(own));
    } else {
        dots_[slot] = std::move(own);
    }
    aggro().AddAggro(*this, skillExecuter, AggroType::DamageTaken);
    events().fireDotChanged(*this);
}

// Returns the slot to reuse, or -1 to append. When the list is full, the first filled slot is
// emptied by dealing its whole remaining count at once, so that damage is not lost.
int32_t Monster::LimitDotsMaxCount() {
    if (dots_.size() < Global::MaxDotCount) return -1;
    for (std::size_t slot = 0; slot < dots_.size(); ++slot) {
        if (!dots_[slot]) continue;
        // Holding the pointer keeps the dot alive, as a death inside DoDotDamage clears dots_.
        const std::shared_ptr<Dot> oldest = dots_[slot];
        DoDotDamage(*oldest, oldest->count);
        if (slot >= dots_.size()) return -1; // it was the death of the unit
        dots_[slot] = nullptr;
        return static_cast<int32_t>(slot);
    }
    return 0;
}

// Settles several ticks as one: dmg 20 and count 3 make a single hit of 60, which meets the
// defences once. elapsed gives up three intervals, so time beyond them carries over to the next
// tick.
void Monster::DoDotDamage(Dot& dot, int32_t count) {
    dot.count -= count;
    dot.elapsed -= dot.interval * static_cast<float>(count);
    const float amount = dot.dmg * static_cast<float>(count);
    if (dot.attr == AttributeType::Heal) {
        Heal(amount);
        return;
    }
    DamageInfo tick(dot.attr, amount, true, false);
    // The attacker may no longer be found; the level kept in the dot still feeds the formulas.
    Monster* const attacker = world.findMonster(dot.attackerId);
    calcTakingDamage(attacker, dot.attackerLv, tick);
    // On a client byServer is false here, so takeDamage does nothing, while the event below is
    // still raised.
    takeDamage(attacker, tick, false, world.isServer);
    events().fireDotDamage(*this, attacker ? attacker->getUid() : 0, dot.attackerLv, tick);
}

void Monster::removeAllDotDmg() {
    dots_.clear();
    events().fireDotChanged(*this);
}

// --- Death ---

void Monster::dead(DamageInfo& dmgInfo, Monster* attacker) {
    const auto section = world.pf().Enter("monster.dead");
    // Drops a fraction below 1 that may be left. The flag is set before the cleanup starts, so a
    // listener that leads back here cannot repeat the death.
    curHp_ = 0;
    if (std::exchange(didDead_, true)) return;
    onDead(attacker);
    // Raised before removeAllAbnormalState, so listeners can still read the states it is about to
    // take.
    events().onMonsterDie(*this, dmgInfo, attacker);

    const bool byPlayer = attacker && attacker != this && attacker->isPlayer();
    stateManager->removeAllAbnormalState(byPlayer ? RemoveStateReason::Death | RemoveStateReason::PkDeath
                                                  : RemoveStateReason::Death);
    if (byPlayer && isPlayer()) killedByPlayer = true;
}

void Monster::onDead(Monster* killer) {
    aggro().Clear(*this);
    if (brain_) brain_->onDead(killer);
    clearActionDelay();
    clearMoveDelay();
    cooltimes_.clear();
    removeAllDotDmg();
    stopAll();
    SetMainTarget(nullptr);
    skillMgr->StopAll();
    unselectSkill();
    world.onDead(*this);
    cmds_.clear();
}

// Handles a death that no hit brought about, when HP is gone but dead() has not run. The empty hit
// has no attacker, so the death does not count as one by a player.
void Monster::dieWithoutHp() {
    if (!IsDead() || didDead_) return;
    DamageInfo none(AttributeType::None, 0, false, false);
    none.targetIsDead = true;
    dead(none, nullptr);
}

// Each call starts serverDeadElapsed_ from 0 again; doRevive takes the flag back.
void Monster::setServerDead() {
    serverDeadElapsed_ = 0;
    isServerDead = true;
}

} // namespace game
