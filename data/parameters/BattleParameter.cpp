/*
 * Turns the abilities of a monster into the figures for its speed, attack, defence and battle
 * power, and hands the tuning values to a synchronizer. Battle power adds offence and defence,
 * then multiplies the sum by factors for evasion, critical hits and attack speed. The helpers take
 * the BattleParameter as an argument, so the loaded multipliers apply, and only offence looks
 * beyond the abilities, at the race and the weapon.
 */
#include "data/parameters/BattleParameter.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <string_view>

#include "battle/abilities/MonsterAbilityContext.h"
#include "core/math/ToInteger.h"
#include "core/time/TimeUtil.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

using enum MonsterAbilityType;

namespace {

using Abilities = MonsterAbilityContext;

// Both stay 0 without a weapon or its data, so offence can add them without a test.
struct WeaponBonus {
    float physical = 0;
    float magical = 0;
};

// A weapon for both kinds of attack counts for neither.
WeaponBonus weaponBonus(const MonsterInfo& info) {
    const ItemSchema* const weapon = info.getEquipItem(ItemSlotType::Equip_Weapon);
    const ItemData* const data = weapon ? weapon->data() : nullptr;
    if (!data) return {};
    WeaponBonus bonus;
    for (const ItemBuffOpInfo& buff : data->buffs) {
        // A later buff of the same ability replaces the earlier one; they are not summed.
        if (buff.abilityType == PhysicalAttack) bonus.physical = buff.amount.val;
        if (buff.abilityType == MagicalAttack) bonus.magical = buff.amount.val;
    }
    // Each kind passes only if the other is not above 0: 50 physical and 0 magical give 50 and 0,
    // but 50 and 30 give 0 and 0.
    return {bonus.magical <= 0 ? bonus.physical : 0, bonus.physical <= 0 ? bonus.magical : 0};
}

// What the battle power makes of the attack of one class.
struct ClassPower {
    std::string_view race;
    // A pointer to the member, not a value, so that the table can be constant while the multiplier
    // is read from the parameters in use.
    float BattleParameter::*multiplier;
    // The magical attack with the attributes that the class uses; null to leave it as it is.
    float (*weighMagic)(float attack, const Abilities& a);
};

// The names are compared with rtype() letter for letter, so they must keep the spelling used
// there. A race that is not listed gets neither weighing nor multiplier.
constexpr ClassPower classPowers[] = {
    {"Babarian", &BattleParameter::bpMult_Babarian, nullptr},
    {"ShadowArrow", &BattleParameter::bpMult_ShadowArrow, nullptr},
    {"Panacea", &BattleParameter::bpMult_Panacea,
     [](float attack, const Abilities& a) { return attack * a.getAbility(LightningAttack); }},
    {"Crusader", &BattleParameter::bpMult_Crusader,
     [](float attack, const Abilities& a) { return attack * 0.5f * a.getAbility(LightningAttack); }},
    {"DarkMage", &BattleParameter::bpMult_DarkMage,
     [](float attack, const Abilities& a) { return attack * a.getAbility(PoisonAttack); }},
    {"DarkWizard", &BattleParameter::bpMult_DarkWizard,
     [](float attack, const Abilities& a) {
         // The mean of three attributes: with 1.5, 1 and 0.5 the attack stays as it is. The sum is
         // multiplied first, then divided as a float.
         return attack *
                (a.getAbility(FireAttack) + a.getAbility(LightningAttack) + a.getAbility(IceAttack)) / 3;
     }},
    {"SwordMaster", &BattleParameter::bpMult_SwordMaster,
     [](float attack, const Abilities& a) {
         // The mean of five, physical among them, though it weighs the magical attack only.
         return attack *
                (a.getAbility(PoisonAttack) + a.getAbility(PhysicalAttackAttr) +
                 a.getAbility(LightningAttack) + a.getAbility(FireAttack) + a.getAbility(IceAttack)) /
                5;
     }},
};

// Builds the magical part first, weighs it for the class, then adds the physical part and applies
// the class multiplier to both. The order matters, since each step works on what is there so far.
float offence(const BattleParameter& p, const MonsterInfo& info, const Abilities& a) {
    const WeaponBonus weapon = weaponBonus(info);
    const ClassPower* const found = std::ranges::find(classPowers, info.raceType.rtype(), &ClassPower::race);
    const ClassPower* const power = found == std::end(classPowers) ? nullptr : found;

    float attack = (weapon.magical + a.getAbility(MagicalAttack)) * p.bpMult_MagicalAttack;
    // Raises the magical part alone, as the physical one is not in yet: 100 with a rate of 0.2
    // becomes 120.
    attack += attack * a.getAbility(AllDamRate);
    // An attribute of 0 wipes out the magical part for a class that is weighed by it alone.
    if (power && power->weighMagic) attack = power->weighMagic(attack, a);
    // Added after the weighing so that the attributes of the class leave it untouched.
    attack += (weapon.physical + a.getAbility(PhysicalAttack)) * p.bpMult_PhysicalAttack;
    return power ? attack * p.*power->multiplier : attack;
}

// Multiplies what keeps the monster alive by what lessens or returns damage.
float defence(const BattleParameter& p, const Abilities& a) {
    // The 1 keeps magical defence at its plain value when there are no resistances; a sum of 0.5
    // makes it count one and a half times. The other terms of survival are not touched by it.
    const float resist = a.getAbility(PoisonResist) + a.getAbility(IceResist) + a.getAbility(FireResist) +
                         a.getAbility(LightningResist) + a.getAbility(PhysicalResist) + 1;
    const float survival = a.getAbility(MaxHp) * p.bpMult_MaxHp + a.getAbility(MaxMp) * p.bpMult_MaxMp +
                           a.getAbility(HpRecover) * p.bpMult_HpRecover +
                           a.getAbility(MpRecover) * p.bpMult_MpRecover +
                           a.getAbility(PhysicalDefense) * p.bpMult_PhysicalDefense +
                           resist * (p.bpMult_MagicalDefense * a.getAbility(MagicalDefense));
    // Starts from 1 too, so without tenacity, absorption or reflection survival passes unchanged.
    // The rates are added, not compounded: 0.1 and 0.2 give 1.3.
    const float mitigation = 1 + a.getTenacitySum() + a.getAbility(AllDamAbsorbRate) +
                             a.getAbility(AllPhysicalDamAbsorbRate) + a.getAbility(AllMagicDamAbsorbRate) +
                             a.getAbility(AllDamReflectRate) + a.getAbility(AllPhysicalDamReflectRate) +
                             a.getAbility(AllMagicDamReflectRate);
    return survival * mitigation;
}

// Raises the weighted attack speed to a power and takes a fixed amount off. The result multiplies
// the whole battle power, so at 0 nothing is left of it, and an amount larger than the power makes
// it negative.
float speed(const BattleParameter& p, const Abilities& a) {
    const double attackSpeed = a.getAbility(AttackSpeed) * p.bpMult_AttackSpeed;
    // The power is taken and reduced in double, and only the result is narrowed to float.
    return static_cast<float>(std::pow(attackSpeed, double{p.bp_attackspeed_expo}) - p.bp_attackspeed_nur);
}

} // namespace

int64_t BattleParameter::globalSkillCooltimeTick() const {
    return TimeUtil::SecondsToTicks(globalSkillCooltime);
}

float BattleParameter::calcMoveSpeed(const MonsterAbilityContext& abilities) {
    return abilities.getAbility(MoveSpeed);
}

float BattleParameter::calcAttackSpeed(const MonsterAbilityContext& abilities) {
    return abilities.getAbility(AttackSpeed);
}

// The plain sum of both kinds, without the weapon bonus, class weighing and multipliers that go
// into battle power.
float BattleParameter::calcAttackPower(const MonsterAbilityContext& abilities) {
    return abilities.getAbility(PhysicalAttack) + abilities.getAbility(MagicalAttack);
}

float BattleParameter::calcDefensePower(const MonsterAbilityContext& abilities) {
    return abilities.getAbility(PhysicalDefense) + abilities.getAbility(MagicalDefense);
}

int32_t BattleParameter::calcMonsterBattlePower(const MonsterInfo& info,
                                                const MonsterAbilityContext& abilities) const {
    // Like the critical factor, this is 1 for a chance of 0, so a missing ability does not clear
    // the product. A chance of 0.2 with a multiplier of 0.5 gives 1.1.
    const float evasion = 1 + abilities.getAbility(EvadeChance) * bpMult_EvadeChance;
    const float critical = 1 + abilities.getAbility(CriticalChance) * bpMult_CriticalChance;
    const float strength = offence(*this, info, abilities) + defence(*this, abilities);
    // The factor 10 is applied before the conversion, so a digit behind the point still counts:
    // 12.5 becomes 125.
    return toInteger<int32_t>(evasion * critical * strength * speed(*this, abilities) * 10);
}

void BattleParameter::doSync(ISynchronizer& s) {
    s.checkVersion(5);
    s.sync("LimitChaseTimeToChangeSkill", LimitChaseTimeToChangeSkill);
    s.sync("globalSkillCooltime", globalSkillCooltime);
    s.sync("reduceAttackDelayRate", reduceAttackDelayRate);
    s.sync("minAttackDelay", minAttackDelay);
    s.sync("potionCooltime", potionCooltime);
    s.sync("playerSight", playerSight);
    s.sync("NpcMoveToDist2", NpcMoveToDist2);
    s.sync("NpcShowOperateBtnDist", NpcShowOperateBtnDist);
    s.sync("HuntQuestDist", HuntQuestDist);
    s.sync("ResourceQuestDist", ResourceQuestDist);
    s.sync("autoVehicleTime", autoVehicleTime);
    s.sync("autoVehicleDist", autoVehicleDist);
    s.sync("slowStateRate", slowStateRate);
    s.sync("berserkerStateRate", berserkerStateRate);
    s.sync("berserkerStateDamRate", berserkerStateDamRate);
    s.sync("actionDelayAfterSetTarget", actionDelayAfterSetTarget);
    s.sync("petAttackApproachDuration", petAttackApproachDuration);
    s.sync("AggroScoreMax", AggroScoreMax);
    // The one name here that differs from its member, so a search for the member's name in the
    // data will not find it.
    s.sync("AggroScoreLimitToAdd", AggroScoreLimitToSetTarget);
    s.sync("AggroScoreDecreaseSpeed", AggroScoreDecreaseSpeed);
    s.sync("AggroScorePerSetTarget", AggroScorePerSetTarget);
    s.sync("bp_attackspeed_expo", bp_attackspeed_expo);
    s.sync("bp_attackspeed_nur", bp_attackspeed_nur);
    s.sync("bpMult_MaxHp", bpMult_MaxHp);
    s.sync("bpMult_MaxMp", bpMult_MaxMp);
    s.sync("bpMult_HpRecover", bpMult_HpRecover);
    s.sync("bpMult_MpRecover", bpMult_MpRecover);
    s.sync("bpMult_PhysicalAttack", bpMult_PhysicalAttack);
    s.sync("bpMult_MagicalAttack", bpMult_MagicalAttack);
    s.sync("bpMult_PhysicalDefense", bpMult_PhysicalDefense);
    s.sync("bpMult_MagicalDefense", bpMult_MagicalDefense);
    s.sync("bpMult_AttackSpeed", bpMult_AttackSpeed);
    s.sync("bpMult_CriticalChance", bpMult_CriticalChance);
    s.sync("bpMult_EvadeChance", bpMult_EvadeChance);
    s.sync("bpMult_Babarian", bpMult_Babarian);
    s.sync("bpMult_ShadowArrow", bpMult_ShadowArrow);
    s.sync("bpMult_Panacea", bpMult_Panacea);
    s.sync("bpMult_Crusader", bpMult_Crusader);
    s.sync("bpMult_DarkMage", bpMult_DarkMage);
    s.sync("bpMult_DarkWizard", bpMult_DarkWizard);
    s.sync("bpMult_SwordMaster", bpMult_SwordMaster);
}

} // namespace game
