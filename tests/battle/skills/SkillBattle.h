/*
 * Sets up two units in a world for tests of a single skill and records what its operations do. A
 * test completes the row, then either calls strike for one operation or uses the skill itself; the
 * world reports the outcome to told, where the test reads it. Derived fixtures can use the static
 * helpers for units and rows of their own.
 */
#pragma once

#include <gmock/gmock.h>

#include "battle/skills/OperationResult.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillManager.h"
#include "data/combat/DamageInfo.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/operations/SkillOperation.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/battle/TestBattle.h"

namespace game {

// A wolf that uses a skill of the test's own on a bear, in a server. Each has 1000 HP, 100 MP and an attack
// of 100, of which a hit without defence makes 300.
class SkillBattle : public testing::Test {
protected:
    SkillBattle() {
        for (Monster* const unit : {&wolf, &bear}) {
            prepare(*unit);
            // HP and MP come last, once prepare has worked out the maximums.
            unit->setCurHp(1000);
            unit->setCurMp(100);
        }
        row->skillType = 7;
        row->mana = Amount::Point(0);
        row->targetType = MonsterSkillTargetType::Nearest;
        row->oper0 = std::make_shared<SkillOperation>();
        battle.world.events.addEventCallback(told);
    }

    // Once more after a change of its states, which works out its abilities anew.
    static void prepare(Monster& unit) {
        using enum MonsterAbilityType;
        // No defence, critical hit or evasion, so that equal hits take equal amounts and tests can
        // compare exact HP.
        const std::pair<MonsterAbilityType, float> abilities[] = {
            {MaxHp, 1000},        {MaxMp, 100},         {AttackSpeed, 1},    {PhysicalAttack, 100},
            {MagicalAttack, 100}, {PhysicalDefense, 0}, {PhysicalResist, 1}, {PhysicalAttackAttr, 1},
            {CriticalChance, 0},  {EvadeChance, 0}};
        for (const auto& [ability, value] : abilities) unit.abilities.setAbility(ability, value);
        unit.refreshParameter();
    }

    static std::shared_ptr<SkillOperation> operation(std::vector<float> timings) {
        auto operation = std::make_shared<SkillOperation>();
        // The times are seconds from the start of a run: {0.25f} strikes in the update that
        // reaches 0.25. With an empty list the operation acts at once.
        operation->timings = std::move(timings);
        return operation;
    }
    static SkillDamageOpData damage(float rate) {
        SkillDamageOpData damage;
        damage.attrType = AttributeType::Physical;
        damage.dmgRate = rate;
        return damage;
    }
    static SkillHealOpData heal(float points) {
        SkillHealOpData heal;
        heal.amount = Amount::Point(points);
        return heal;
    }

    // Runs the first operation on the bear.
    void strike(int32_t skillRunId = 1) {
        // Calls the operation directly as its hit with index 0, without activating the skill
        // first.
        Skill::Targets targets{&bear};
        skill.executeOperation(skillRunId, nullptr, wolf, *row->oper0, 0, SkillTarget(bear), targets, {});
    }

    // What operations did, the last one to each side as it is.
    struct Told : IWorldEventCallback {
        void onExecuteOperationEffectToTarget(Monster&, Skill&, const SkillOperation&, int32_t, int32_t,
                                              Monster&) override {
            ++shown;
        }
        void onExecuteOperationProcToTarget(Monster& self, Skill& skill, const SkillOperation& operation,
                                            int32_t, int32_t timingIdx, Monster& unit,
                                            const OperationResult& result) override {
            const auto number = skill.getData().getOperNumStr(&operation);
            // The second hit of an operation with number N on its own user is noted as "N[1]
            // self".
            steps.push_back(format("{0}[{1}]{2}", number, timingIdx, &unit == &self ? " self" : ""));
            (&unit == &self ? toSelf : toTarget) = result;
        }
        int32_t shown = 0;
        std::vector<std::string> steps;
        // A new result overwrites the one before it; steps keeps the whole sequence.
        OperationResult toTarget, toSelf;
    };

    // Members are made in this order: the skill needs its unit and its row, and both units come
    // from the battle. The row is still bare when the skill gets it; the constructor's body fills
    // it afterwards.
    TestRegistry registry;
    TestBattle battle;
    Monster& wolf = battle.add();
    Monster& bear = battle.add(Uid::AI, "", 1, 1);
    const std::shared_ptr<SkillData> row = std::make_shared<SkillData>();
    const std::shared_ptr<Told> told = std::make_shared<Told>();
    Skill skill{wolf, row};
};

} // namespace game
