#pragma once

#include <cstdint>

#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"

namespace game {

class MonsterAbilityContext;
class MonsterInfo;

// How fights run and what abilities are worth. Times are in seconds, distances in world units.
class BattleParameter : public KeyValueTable {
public:
    float LimitChaseTimeToChangeSkill = 5; // after which a chase goes on with another skill
    float globalSkillCooltime = 1;         // after any skill
    float reduceAttackDelayRate = 0.001f;
    float minAttackDelay = 0.5f;
    float potionCooltime = 5;

    float playerSight = 10;
    float NpcMoveToDist2 = 3; // where a walk to somebody ends
    float NpcShowOperateBtnDist = 7;
    float HuntQuestDist = 3;     // where a walk to the monsters of a quest ends
    float ResourceQuestDist = 3; // the same for what is harvested
    float autoVehicleTime = 3;   // a walk that lasted so long goes on by vehicle
    float autoVehicleDist = 10;  // the hero rides when more than this remains

    float slowStateRate = 0.7f;         // the pace of a slowed fighter
    float berserkerStateRate = 1.3f;    // and of a berserker
    float berserkerStateDamRate = 0.3f; // what a berserker adds to its damage

    float actionDelayAfterSetTarget = 0.6f;
    float petAttackApproachDuration = 0.6f;

    // How many attackers a fighter in a field draws is kept in check by a score.
    float AggroScoreMax = 200;
    float AggroScoreLimitToSetTarget = 100; // above which nobody else attacks it
    float AggroScoreDecreaseSpeed = 10;     // per second
    float AggroScorePerSetTarget = 30;      // for each attacker

    // What the abilities count in the battle power.
    float bp_attackspeed_expo = 1.285f;
    float bp_attackspeed_nur = 1.12f;
    float bpMult_MaxHp = 4.2f;
    float bpMult_MaxMp = 4;
    float bpMult_HpRecover = 4;
    float bpMult_MpRecover = 5;
    float bpMult_PhysicalAttack = 1;
    float bpMult_MagicalAttack = 1;
    float bpMult_PhysicalDefense = 1;
    float bpMult_MagicalDefense = 1;
    float bpMult_AttackSpeed = 1;
    float bpMult_CriticalChance = 0.5f;
    float bpMult_EvadeChance = 0.7f;

    // And the attack of each class.
    float bpMult_Babarian = 1.85f;
    float bpMult_ShadowArrow = 0.9f;
    float bpMult_Panacea = 0.55f;
    float bpMult_Crusader = 1.9f;
    float bpMult_DarkMage = 2.2f;
    float bpMult_DarkWizard = 2.2f;
    float bpMult_SwordMaster = 2.15f;

    JSON_MEMBERS(LimitChaseTimeToChangeSkill, globalSkillCooltime, reduceAttackDelayRate, minAttackDelay,
                 potionCooltime, playerSight, NpcMoveToDist2, NpcShowOperateBtnDist, HuntQuestDist,
                 ResourceQuestDist, autoVehicleTime, autoVehicleDist, slowStateRate, berserkerStateRate,
                 berserkerStateDamRate, actionDelayAfterSetTarget, petAttackApproachDuration, AggroScoreMax,
                 AggroScoreLimitToSetTarget, AggroScoreDecreaseSpeed, AggroScorePerSetTarget,
                 bp_attackspeed_expo, bp_attackspeed_nur, bpMult_MaxHp, bpMult_MaxMp, bpMult_HpRecover,
                 bpMult_MpRecover, bpMult_PhysicalAttack, bpMult_MagicalAttack, bpMult_PhysicalDefense,
                 bpMult_MagicalDefense, bpMult_AttackSpeed, bpMult_CriticalChance, bpMult_EvadeChance,
                 bpMult_Babarian, bpMult_ShadowArrow, bpMult_Panacea, bpMult_Crusader, bpMult_DarkMage,
                 bpMult_DarkWizard, bpMult_SwordMaster)

    int64_t globalSkillCooltimeTick() const;

    static float calcMoveSpeed(const MonsterAbilityContext& abilities);
    static float calcAttackSpeed(const MonsterAbilityContext& abilities);
    static float calcActionSpeed(float attackSpeed) { return attackSpeed; }
    static float calcAttackPower(const MonsterAbilityContext& abilities);
    static float calcDefensePower(const MonsterAbilityContext& abilities);

    // One number for the strength of a fighter with these abilities. It may be negative for a very slow one.
    int32_t calcMonsterBattlePower(const MonsterInfo& info, const MonsterAbilityContext& abilities) const;

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
