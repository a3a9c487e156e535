#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "data/abilities/AbilityArg.h"
#include "data/abilities/AbilityRange.h"
#include "data/abilities/InitialValueCalculator.h"
#include "data/combat/DamageInfo.h"
#include "data/framework/KeyValueTable.h"

namespace game {

class Amount;
class Monster;
class MonsterAbilityContext;
class MonsterInfo;
enum class MonsterStateType : int32_t;

// The combat formulas, with the constants that they read. They draw no random numbers: chances are given from
// 0 to 1, for others to draw.
//
// A hit is worked out in this order: calcDamage, calcCriticalDamage by calcCriticalChance, a miss by
// calcEvadeChance, calcReducedDamageByDef, calcDamageByLevelDiff.
class AbilityCalcParameter : public KeyValueTable {
public:
    AbilityArg args;
    List<AbilityRange> ranges;
    AbilityRange defRange; // of all abilities that have none in `ranges`
    // Not in use.
    AbilityRange teamPower;
    AbilityRange teamAttack;
    AbilityRange teamDefense;
    JSON_MEMBERS(args, ranges, defRange, teamPower, teamAttack, teamDefense)

    using CorrectionInfo = DamageInfo::CorrectionInfo;

    // --- Abilities ---

    static const InitialValueCalculators Calc;

    // The value that an ability begins with, before equipment and buffs change it. `initialBase` are the base
    // abilities by class, level and race, `finalBase` the same with equipment and buffs. 0 for abilities
    // without a formula, and where base abilities of 0 or less leave the formula without a result.
    float calc(MonsterAbilityType type, const BaseAbilityValues& initialBase,
               const BaseAbilityValues& finalBase, const MonsterInfo& info) const;

    const AbilityRange& getAbilityRange(MonsterAbilityType type) const;

    // --- A hit ---

    // The damage before any defence: the attack power times the rate, at least 1.
    void calcDamage(const MonsterAbilityContext& attacker, AttributeType attrType, float dmgRate,
                    DamageInfo& dmgInfo) const;
    // What the defence and the resistance of the defender leave of the damage. The attacker may be null.
    void calcReducedDamageByDef(CorrectionInfo correction, DamageInfo& dmgInfo, int32_t attackerLv,
                                const MonsterAbilityContext& defender,
                                const MonsterAbilityContext* attacker) const;
    // What a defence leaves of an attack.
    float calcDamage(CorrectionInfo correction, float atk, float def) const;
    void calcDamageByLevelDiff(DamageInfo& dmgInfo, int32_t attackerLv, int32_t targetLv,
                               bool attackerIsPlayer, bool targetIsPlayer) const;

    float calcCriticalChance(const MonsterAbilityContext& attacker,
                             const MonsterAbilityContext& defender) const;
    float calcCriticalDamage(float damage) const { return damage * args.criticalDamageRate; }
    float calcEvadeChance(const MonsterAbilityContext& attacker, const MonsterAbilityContext& defender) const;

    // --- States, heals and shields ---

    // The chance of a state whose operation succeeds with `successChance`. Only a bad one between players is
    // harder or easier to get.
    float calcCCSuccessRate(bool isGood, float successChance, MonsterStateType stateType,
                            const Monster& attacker, const Monster& target) const;
    // A rate is one of the target's maximum HP.
    float calcHeal(const MonsterAbilityContext& invoker, const MonsterAbilityContext& target,
                   const Amount& amount) const;
    float calcShieldAmount(const Monster& target, const Amount& amount) const;

    // --- Outside of battles ---

    // What is left of the experience for a monster of another level; all of it for one below level 1.
    static float calcExpRateByLevel(int32_t myLevel, int32_t monsterLevel);
    // The same by the level of another member of the party.
    static float calcExpRateByLevelForParty(int32_t myLevel, int32_t memberLevel);
    // 0 stands for a certain success.
    static float calcCraftProbability(float prob) { return prob == 0 ? 1 : prob; }

    // --- Arithmetic of the formulas: in double precision, rounded to single ---

    static float Average(float a, float b) { return (a + b) * 0.5f; }
    static float Pow(float f, float p);
    static float Log(double f, double base);

protected:
    void doSync(ISynchronizer& s) override;

private:
    float correctAttack(CorrectionInfo correction, float atk) const;
};

} // namespace game
