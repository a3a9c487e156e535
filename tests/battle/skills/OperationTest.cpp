/*
 * Tries single operations of a skill of the wolf, mostly against the bear: damage, healing,
 * states, damage over time and special effects. Many tests change the operation and call strike,
 * then read from told what was done or shown. Others build an OperationExecution and run
 * OperationSteps on it, to see a result by itself. The tests for clients switch isServer off and
 * pass in results as the server would send them.
 */
#include <limits>

#include "battle/projectiles/DirectProjectiles.h"
#include "battle/skills/OperationExecution.h"
#include "battle/skills/OperationSteps.h"
#include "core/random/MersenneTwister.h"
#include "data/combat/SpecialEffectInfo.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "data/states/AbnormalStateInfo.h"
#include "data/states/Dot.h"
#include "tests/battle/skills/SkillBattle.h"

namespace game {
namespace {

using enum MonsterAbilityType;

class OperationTest : public SkillBattle {
protected:
    // Bound once, when the fixture is built. A test that puts a new operation into row->oper0 has
    // to go through row from then on, since this reference does not follow.
    SkillOperation& oper = *row->oper0;
};

TEST_F(OperationTest, AHitCanHealAndHurtItsCaster) {
    oper.damageOp = damage(10); // 1000 before defences
    oper.damageOp.edit().bloodsuckingRate = 0.25f;
    // Healing and reflection go by the 1000 HP that the bear really loses, not by the 3000 of the
    // hit: 0.25 * 1000 = 250 and 0.05 * 1000 = 50. A rate of 0.5 would give 500 but stops at 100.
    // Ignoring a quarter comes after that limit and leaves 75, and ignoring more than everything
    // leaves 0.
    const struct {
        float reflected, ignored, expected;
    } cases[] = {{0, 0, 0}, {0.05f, 0, 50}, {0.5f, 0, 100}, {0.5f, 0.25f, 75}, {0.5f, 2, 0}};
    for (const auto& [reflected, ignored, expected] : cases) {
        wolf.setCurHp(500);
        bear.setCurHp(1000);
        // The hit before has killed the bear, so it needs more than new health to be struck again.
        bear.setDidDead(false);
        bear.abilities.setAbility(AllPhysicalDamReflectRate, reflected);
        wolf.abilities.setAbility(AllPhysicalDamReflectIgnoreRate, ignored);
        // Clears what the case before left, so that an old selfDmg is not taken for a new one.
        told->toSelf = {};
        strike();
        EXPECT_EQ(told->toTarget.dmgInfo->dmg, 3000);
        EXPECT_EQ(told->toSelf.healAmount, 250);
        EXPECT_EQ(told->toSelf.selfDmg ? told->toSelf.selfDmg->dmg : 0, expected) << reflected;
        // The wolf starts with 500 and gains 250 before the reflected part is taken off; with 100
        // reflected it ends at 650.
        EXPECT_EQ(wolf.getCurHp(), 750 - expected);
    }
    EXPECT_EQ(skill.skillUseCount, 5);
}

TEST_F(OperationTest, AMissBringsNothingElse) {
    // The operation would also heal the wolf and leave damage over time on the bear, so the test
    // shows that a miss holds back both.
    oper.damageOp = damage(1);
    oper.damageOp.edit().bloodsuckingRate = 1;
    oper.dotOp.edit().attrType = AttributeType::Physical;
    oper.dotOp.edit().count = 1;
    bear.abilities.setAbility(EvadeChance, 1);
    strike();
    EXPECT_TRUE(told->toTarget.dmgInfo->miss);
    EXPECT_EQ(told->toTarget.dmgInfo->dmg, 0);
    EXPECT_EQ(told->toTarget.dot, nullptr);
    EXPECT_EQ(told->toTarget.bloodSuckingHealAmount, 0);
    // EvadeChance is still 1 here, so the hit is due to this flag alone.
    bear.isServerDead = true;
    strike();
    EXPECT_FALSE(told->toTarget.dmgInfo->miss) << "whoever is to die evades nothing";
}

TEST_F(OperationTest, StatesDecideWhoIsHit) {
    using enum MonsterStateType;
    // Stun and Frozen keep the bear from evading even at a chance of 1, while Slow does not. Dark
    // makes the wolf miss with its plain attack even at a chance of 0, but not with other skills.
    // A bear that is stunned or already dead on the server is hit in spite of Dark.
    const struct {
        MonsterStateType ofCaster, ofTarget;
        bool plainAttack;
        float evadeChance;
        bool serverDead, miss;
    } cases[] = {{NoState, NoState, true, 1, false, true}, {NoState, Stun, true, 1, false, false},
                 {NoState, Frozen, true, 1, false, false}, {NoState, Slow, true, 1, false, true},
                 {Dark, NoState, true, 0, false, true},    {Dark, NoState, false, 0, false, false},
                 {Dark, Stun, true, 1, false, false},      {Dark, NoState, true, 0, true, false}};
    oper.damageOp = damage(0.1f);
    for (const auto& [ofCaster, ofTarget, plainAttack, evadeChance, serverDead, miss] : cases) {
        const std::pair<Monster*, MonsterStateType> states[] = {{&wolf, ofCaster}, {&bear, ofTarget}};
        for (const auto& [unit, type] : states) {
            if (type != NoState) unit->addLegacyState(9, type, false, {}, 10, nullptr);
            prepare(*unit);
        }
        row->isDefault = plainAttack;
        // Set after prepare, which may give the abilities new values, so that the chance of the
        // case is the one that counts.
        bear.abilities.setAbility(EvadeChance, evadeChance);
        bear.isServerDead = serverDead;
        strike();
        EXPECT_EQ(told->toTarget.dmgInfo->miss, miss)
            << format("{0} {1} {2}", ofCaster, ofTarget, plainAttack);
        // Without this a state would last into the next case and decide that one too.
        for (const auto& [unit, type] : states) unit->removeState(type);
    }
}

TEST_F(OperationTest, ItsBuffsEndWithItAlsoWhenAListenerFails) {
    // Looks at the wolf's attack in the middle of the operation and then throws, which leaves the
    // operation by the way of an exception.
    struct View : IWorldEventCallback {
        void onExecuteOperationEffectToTarget(Monster& self, Skill&, const SkillOperation&, int32_t, int32_t,
                                              Monster&) override {
            seen = buffOf(self);
            throw InvalidOperationException("no view");
        }
        // Reads the fixed part of the bonus, the one that Amount::Point(50) goes into, and leaves
        // the rate aside.
        static float buffOf(const Monster& unit) {
            float point = 0, rate = 0;
            unit.abilities.getAbility(PhysicalAttack, point, rate);
            return point;
        }
        float seen = 0;
    };
    const auto view = std::make_shared<View>();
    battle.world.events.addEventCallback(view);
    SkillBuffUnit buff;
    buff.abilityType = PhysicalAttack;
    buff.amount = Amount::Point(50);
    oper.operBuffUnits = std::vector{buff};
    row->maxNumTargets = 1;
    battle.world.isServer = false;
    OperationResult result;
    EXPECT_THROW(skill.executeOperationByServer(0, 0, 1, bear, result), InvalidOperationException);
    // 50 proves that the listener was called while the buff was on. The 0 afterwards shows that it
    // was taken off although the call ended in an exception; otherwise the wolf would keep it for
    // good.
    EXPECT_EQ(view->seen, 50);
    EXPECT_EQ(View::buffOf(wolf), 0);
}

TEST_F(OperationTest, WhatAStateWorksOutMeanwhileIsWithoutItsBuffs) {
    // The wolf has 1000 MaxHp and gets 500 more while the operation runs. The state it gives
    // itself changes an ability and outlasts the operation, so a maximum worked out in between
    // would stay at 1500.
    oper.operBuffUnits = std::vector{SkillBuffUnit{MaxHp, Amount::Point(500)}};
    SkillAbnormalStateOpData& state = oper.abnormalStateOp.edit();
    state.isGood = true;
    state.successChance = 1;
    state.keepTime = 5;
    state.units = std::vector{SkillBuffUnit{PhysicalAttack, Amount::Point(1)}};
    Skill::Targets itself{&wolf};
    skill.executeOperation(1, nullptr, wolf, oper, 0, SkillTarget(wolf), itself, {});
    ASSERT_EQ(wolf.getAllState().size(), 1u);
    EXPECT_EQ(wolf.getMaxHp(), 1000);
}

TEST_F(OperationTest, DamageOverTimeComesInParts) {
    // The attack is 100, so a rate of 0.5 gives 50, which is not divided by the count. The
    // interval is the duration over the count, 6 / 4 = 1.5 s.
    oper.dotOp.edit().attrType = AttributeType::Physical;
    oper.dotOp.edit().dmgRate = Amount::Rate(0.5f);
    oper.dotOp.edit().duration = 6;
    oper.dotOp.edit().count = 4;
    strike();
    ASSERT_NE(told->toTarget.dot, nullptr);
    EXPECT_EQ(told->toTarget.dot->dmg, 50);
    EXPECT_EQ(told->toTarget.dot->interval, 1.5f);
    EXPECT_EQ(told->toTarget.dot->attackerId, wolf.getUid());

    // With Heal the same rate is taken from the bear's 1000 HP instead of the wolf's attack.
    oper.dotOp.edit().attrType = AttributeType::Heal;
    strike();
    EXPECT_EQ(told->toTarget.dot->dmg, 500) << "a part of the target's health";

    // A count of 0 leaves no interval to work out, so there is no damage over time at all.
    oper.dotOp.edit().count = 0;
    strike();
    EXPECT_EQ(told->toTarget.dot, nullptr);
}

TEST_F(OperationTest, SpecialEffectsHaveTheirArguments) {
    using enum SpecialEffectType;
    // An effect uses the arguments it knows and fills in those that are left out. ConvertHpToMp
    // takes two, with 0.5 and 1 as defaults. RemoveAbnormal takes one, with 1 as default, and
    // drops the second. Taunt takes none, so its 3 and 4 come out as 0.
    const struct {
        SpecialEffectType type;
        List<float> args;
        float arg0, arg1;
    } cases[] = {
        {Taunt, {3, 4}, 0, 0},        {ConvertHpToMp, {}, 0.5f, 1}, {ConvertHpToMp, {0.25f, 2}, 0.25f, 2},
        {ReduceDebuffTime, {}, 0, 0}, {RemoveAbnormal, {}, 1, 0},   {RemoveAbnormal, {0.5f, 2}, 0.5f, 0}};
    for (const auto& [type, args, arg0, arg1] : cases) {
        OperationResult result;
        const SkillTarget aim(bear);
        OperationExecution execution{OperationExecuteFlag::CalcOper, 1, 0, aim, nullptr, wolf, oper, 0, bear};
        oper.specialOp.edit().type = type;
        oper.specialOp.edit().args = args;
        OperationSteps(skill, execution, result).run();
        ASSERT_NE(result.specialEffect, nullptr);
        EXPECT_EQ(result.specialEffect->arg0, arg0) << format("{0}", type);
        EXPECT_EQ(result.specialEffect->arg1, arg1) << format("{0}", type);
    }
}

// Gives the result for the bear without applying it.
class StateOperation : public OperationTest {
protected:
    // A stun that is certain and lasts 4 s; the tests change just what they are about.
    StateOperation() {
        state.abnormalStateType2 = MonsterStateType::Stun;
        state.successChance = 1;
        state.keepTime = 4;
    }
    // Calls the step for states directly, so damage and other parts of the operation play no role.
    // The run and the operation can be chosen because both go into the uid of the state. Null
    // means that no state is given.
    std::shared_ptr<AbnormalStateInfo> give(int32_t runId = 12, const SkillOperation* from = nullptr) {
        const SkillTarget aim(bear);
        OperationResult result;
        OperationExecution execution{
            OperationExecuteFlag::CalcOper, runId, 0, aim, nullptr, wolf, from ? *from : oper, 0, bear};
        OperationSteps(skill, execution, result).procAbnormalState(state);
        return result.abnormalState;
    }
    SkillAbnormalStateOpData state;
};

TEST_F(StateOperation, TenacityShortensBadStates) {
    // The time is multiplied by 2 - tenacity, held between 0 and 2. So 1.5 halves 4 s to 2, -3
    // would give a factor of 5 but stops at 2 and gives 8, and 2.5 leaves nothing. Good states
    // keep their time, and a negative time means without end and comes out as -1. For Immune,
    // IncreaseImmune adds its half: 4 * 1.5 = 6.
    const struct {
        const char* what;
        MonsterStateType type;
        bool isGood;
        float keepTime, tenacity, expected; // 0 for no state
    } cases[] = {{"as it is", MonsterStateType::Stun, false, 4, 1, 4},
                 {"half", MonsterStateType::Stun, false, 4, 1.5f, 2},
                 {"longer", MonsterStateType::Stun, false, 4, -3, 8},
                 {"none", MonsterStateType::Stun, false, 4, 2.5f, 0},
                 {"good ones stay", MonsterStateType::Stun, true, 4, 1.5f, 4},
                 {"without end", MonsterStateType::Stun, false, -2, 2.5f, -1},
                 {"immunity", MonsterStateType::Immune, true, 4, 1, 6}};
    bear.abilities.setAbility(IncreaseImmune, 0.5f);
    for (const auto& [what, type, isGood, keepTime, tenacity, expected] : cases) {
        bear.abilities.setAbility(Tenacity_Stun, tenacity);
        state.abnormalStateType2 = type;
        state.isGood = isGood;
        state.keepTime = keepTime;
        const auto given = give();
        EXPECT_EQ(given ? given->keepTime : 0, expected) << what;
    }
    bear.abilities.setAbility(Tenacity_Stun, 1);
    bear.abilities.setAbility(ImmuneToAbnormalState, 1);
    // The last case left a good state of type Immune here. The test needs a bad one again, with
    // tenacity back at 1, so that the missing state is due to ImmuneToAbnormalState.
    state = {};
    state.abnormalStateType2 = MonsterStateType::Stun;
    state.successChance = 1;
    state.keepTime = 4;
    EXPECT_EQ(give(), nullptr);
}

TEST_F(StateOperation, OnlyThoseWithoutEndComeBesideAnotherOfTheirType) {
    // The bear already has a stun, so another of 4 s is refused, while one with a negative time is
    // given beside it.
    bear.addLegacyState(1, MonsterStateType::Stun, false, {}, 10, nullptr);
    bear.abilities.setAbility(Tenacity_Stun, 1);
    EXPECT_EQ(give(), nullptr);
    state.keepTime = -1;
    EXPECT_NE(give(), nullptr);
}

TEST_F(StateOperation, EachStateHasItsOwnUid) {
    row->oper1 = operation({});
    bear.abilities.setAbility(Tenacity_Stun, 1);
    // The upper 32 bits hold 7 * 65536 plus the index of the operation, 1 for oper1 and 0 for
    // oper0; the lower ones hold the run. A run of -1 must fill just the lower half, as its sign
    // would otherwise overwrite skill and operation.
    EXPECT_EQ(give(12, row->oper1.get())->uid, uint64_t{7 * 65536 + 1} << 32 | 12);
    EXPECT_EQ(give(-1)->uid, uint64_t{7 * 65536} << 32 | 0xFFFFFFFF) << "runs of a server are negative";
}

TEST_F(OperationTest, OnlyCertainChancesNeedNoLuck) {
    int32_t draws = 0;
    // Zero and NaN are refused without a draw, so the counter stays at 0. A chance of 1 succeeds
    // but still counts as a draw.
    EXPECT_FALSE(OperationSteps::checkChance(0, draws));
    EXPECT_FALSE(OperationSteps::checkChance(std::numeric_limits<float>::quiet_NaN(), draws));
    EXPECT_EQ(draws, 0);
    EXPECT_TRUE(OperationSteps::checkChance(1, draws));
    EXPECT_EQ(draws, 1);

    // The fixed seed gives the same hits on each run. Of 10000 tries 2500 are expected, with a
    // standard deviation of about 43, so 150 leaves room should the generator or the order of
    // draws change.
    MersenneTwister::instance.Initialize(5);
    int32_t hits = 0;
    for (int32_t i = 0; i < 10000; ++i) hits += OperationSteps::checkChance(0.25f, draws);
    EXPECT_NEAR(hits, 2500, 150);
}

// --- Client and server ---

TEST_F(OperationTest, AClientOnlyShowsWhatItsSkillsDo) {
    // With a single target the client shows the operation at once but works out no steps; the use
    // is counted all the same.
    battle.world.isServer = false;
    oper.damageOp = damage(1);
    strike();
    EXPECT_EQ(told->shown, 1);
    EXPECT_TRUE(told->steps.empty());
    EXPECT_EQ(skill.skillUseCount, 1);

    row->maxNumTargets = 3;
    strike();
    EXPECT_EQ(told->shown, 1) << "the server tells whom it hits";

    // A skill of this trigger is the exception: the client carries out its steps by itself.
    row->triggerType = MonsterSkillTriggerType::OnBattleStarted;
    row->maxNumTargets = 0;
    strike();
    EXPECT_EQ(told->steps.size(), 1u);
}

TEST_F(OperationTest, AClientAppliesWhatTheServerTells) {
    battle.world.isServer = false;
    // The operation is due half a second after the skill begins, so the result below arrives
    // before its time.
    row->oper0 = operation({0.5f});
    row->oper0->damageOp = damage(1);
    skill.activate(1, SkillTarget(bear));
    OperationResult result;
    result.dmgInfo = std::make_shared<DamageInfo>(AttributeType::Physical, 300.0f, false, false);
    skill.executeOperationByServer(0, 0, 1, bear, result);
    EXPECT_EQ(told->shown, 1) << "before its time has come here";
    EXPECT_EQ(bear.getCurHp(), 700);
    // This passes the 0.5 s. The operation has been shown with the result, so its own time must
    // not show it a second time.
    skill.update(1, 1);
    EXPECT_EQ(told->shown, 1);

    row->maxNumTargets = 3;
    // Takes the bear from 700 to 400. The call after it names operation 1, which the skill does
    // not have, and changes nothing.
    skill.executeOperationByServer(0, 9, 1, bear, result);
    EXPECT_EQ(told->shown, 2);
    skill.executeOperationByServer(1, 0, 1, bear, result);
    EXPECT_EQ(bear.getCurHp(), 400) << "there is no such operation";
}

TEST_F(OperationTest, ALateResultLeavesTheNextUseAlone) {
    battle.world.isServer = false;
    row->oper0 = operation({0.5f});
    row->oper0->damageOp = damage(1);
    // The client is already in run 2 when the result of run 1 arrives. The damage still counts,
    // but nothing is shown for it. Were it taken for run 2, that run would not show its own
    // operation when its time comes.
    skill.activate(2, SkillTarget(bear));
    OperationResult result;
    result.dmgInfo = std::make_shared<DamageInfo>(AttributeType::Physical, 300.0f, false, false);
    skill.executeOperationByServer(0, 0, 1, bear, result);
    EXPECT_EQ(bear.getCurHp(), 700);
    EXPECT_EQ(told->shown, 0);
    skill.update(1, 1);
    EXPECT_EQ(told->shown, 1);
}

TEST_F(OperationTest, TakesOnlyWhomItIsFor) {
    oper.healOp = heal(1);
    // Wolf and bear are both offered as targets. The wolf counts as its own friend, so Friend
    // takes one and All takes both.
    const std::pair<MonsterSkillApplyType, std::size_t> cases[] = {{MonsterSkillApplyType::All, 2},
                                                                   {MonsterSkillApplyType::Enemy, 1},
                                                                   {MonsterSkillApplyType::Friend, 1}};
    for (const auto& [applyType, count] : cases) {
        told->steps.clear();
        oper.applyTypeOverride = applyType;
        Skill::Targets targets{&bear, &wolf};
        skill.executeOperation(1, nullptr, wolf, oper, 0, SkillTarget(bear), targets, {});
        EXPECT_EQ(told->steps.size(), count) << format("{0}", applyType);
    }
    // A target that has left the world is not struck, even by an operation that is for all.
    battle.world.removeEntity(bear.getUid());
    told->steps.clear();
    told->shown = 0;
    oper.applyTypeOverride = MonsterSkillApplyType::All;
    strike();
    EXPECT_EQ(told->shown, 0);
}

// --- Projectiles ---

TEST_F(OperationTest, AProjectileBringsTheOperationsThatHaveNoTimes) {
    const ProjectileData data;
    const SkillProjectileFireData firedata;
    Projectile_Normal arrow(data, wolf, skill, firedata);
    // Operation 0 comes with the hit although it has a time of its own. Operation 1 comes as
    // operation({}) has made it, but neither with a time of 1 s nor after its timings are reset.
    row->oper0 = operation({0.5f});
    row->oper0->healOp = heal(1);
    row->oper1 = operation({});
    row->oper1->healOp = heal(1);
    using Steps = std::vector<std::string>;
    const auto hit = [&](const auto& target) {
        told->steps.clear();
        skill.onProjectileHit(wolf, target, arrow);
        return told->steps;
    };
    const int32_t used = skill.skillUseCount;
    EXPECT_EQ(hit(SkillTarget(bear)), (Steps{"0[0]", "1[0]"}));
    // A hit on a mere place carries out no steps, yet it counts as a use like the one on the bear,
    // which makes two.
    EXPECT_EQ(hit(SkillTarget(Vector3(1, 0, 0))), Steps{});
    EXPECT_EQ(skill.skillUseCount, used + 2);
    row->oper1->timings = std::vector{1.0f};
    EXPECT_EQ(hit(SkillTarget(bear)), Steps{"0[0]"});
    row->oper1->timings = {};
    EXPECT_EQ(hit(SkillTarget(bear)), Steps{"0[0]"});
}

} // namespace
} // namespace game
