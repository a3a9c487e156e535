/*
 * Drives one Skill through its use: price and readiness, activation, the timed steps of a run, its
 * end, and its transfer as bytes. activate starts a run under a given id, and update then advances
 * its time and performs what has come due. The fixture records operations in told->steps as
 * "0[1]", the operation and the index of its timing. Tests of client behaviour clear isServer
 * first, because it changes both the mana check and the wait for projectiles.
 */
#include "battle/skills/Skill.h"

#include "core/random/MersenneTwister.h"
#include "sync/SynchronizerMem.h"
#include "tests/battle/skills/SkillBattle.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

using testing::ElementsAre;

class SkillTest : public SkillBattle {};

TEST_F(SkillTest, CostsMana) {
    // A rate is taken from the maximum mana, so 0.5 of 100 costs 50. A reduction of 0.25 leaves 40
    // * 0.75 = 30. Below 0 it does not raise the price, and above 1 the price stops at 0.
    const struct {
        Amount mana;
        float reduced, cost;
    } cases[] = {{Amount::Point(40), 0, 40},
                 {Amount::Rate(0.5f), 0, 50},
                 {Amount::Point(40), 0.25f, 30},
                 {Amount::Point(40), -1, 40},
                 {Amount::Point(40), 1.5f, 0}};
    for (const auto& [mana, reduced, cost] : cases) {
        row->mana = mana;
        wolf.abilities.setAbility(MonsterAbilityType::ReduceMPCost, reduced);
        EXPECT_EQ(skill.mpCost(), cost) << reduced;
    }
}

// The ability has a fraction, which no unit ever holds.
TEST_F(SkillTest, AllOfTheManaCanBeThePrice) {
    wolf.abilities.setAbility(MonsterAbilityType::MaxMp, 100.75f);
    wolf.refreshParameter();
    wolf.setCurMp(wolf.getMaxMp());
    row->mana = Amount::Rate(1);
    battle.world.isServer = false;
    // The price is rounded down as the unit's mana is. At 100.75 a unit filled up to 100 could
    // never pay on a client, which grants no margin.
    EXPECT_EQ(skill.mpCost(), 100);
    EXPECT_EQ(skill.isReady(), 0);
}

TEST_F(SkillTest, SaysWhyItCannotBeUsed) {
    row->mana = Amount::Point(100);
    row->maxUseCount = 3;
    // 0 means ready, -2 too little mana and -3 no uses left. Mana is checked before uses, so -2
    // wins when both fail. For a price of 100 the server still accepts 85 but not 79, while a
    // client refuses 85.
    const struct {
        bool server;
        float mana;
        int32_t used, expected;
    } cases[] = {
        {true, 85, 2, 0}, {true, 79, 3, -2}, {false, 85, 3, -2}, {false, 100, 2, 0}, {false, 100, 3, -3}};
    for (const auto& [server, mana, used, expected] : cases) {
        battle.world.isServer = server;
        wolf.setCurMp(mana);
        skill.skillUseCount = used;
        EXPECT_EQ(skill.isReady(), expected) << mana;
    }
    wolf.addCooltime(7, 10, false);
    // The uses are still spent from the last case, so -1 shows that the cooldown is checked before
    // them.
    EXPECT_EQ(skill.isReady(), -1);
}

TEST_F(SkillTest, ACastRunsFromItsFirstMomentToItsLast) {
    row->postActionDelay = 1.25f;
    row->projectile = std::make_shared<SkillProjectileFireData>();
    row->projectile->timings = std::vector{0.25f};
    row->oper0 = operation({});
    row->oper1 = operation({0.5f, 1});
    row->oper1->damageOp = damage(1);
    row->operSelf = operation({0});
    row->operSelf->healOp = heal(50);
    wolf.setCurHp(900);

    auto& steps = told->steps;
    battle.world.events.onProjectilesCreated.add(
        [&](Monster&, Skill&, const SkillProjectileFireData&, int32_t timing, const auto&) {
            steps.push_back(format("projectiles[{0}]", timing));
        });
    battle.world.events.onSkillDeactivated.add([&](Monster&, Skill&, int32_t run, bool terminated) {
        steps.push_back(format("end {0} {1}", run, terminated));
    });
    skill.activate(5, SkillTarget(bear));
    std::vector<std::string> course;
    for (int32_t frame = 0; frame < 12; ++frame) {
        // 0.125 is exact in binary, so the summed frames meet the timings without rounding error.
        skill.update(0.125f, 0.125f);
        for (const std::string& step : steps) course.push_back(format("{0} {1}", (frame + 1) * 0.125f, step));
        steps.clear();
    }
    // The step due at 0 comes with the first update, not with activate. The run outlasts its last
    // timing at 1 and ends by itself when postActionDelay is reached at 1.25.
    EXPECT_THAT(course, ElementsAre("0.125 Self[0] self", "0.25 projectiles[0]", "0.5 1[0]", "1 1[1]",
                                    "1.25 end 5 False"));
    EXPECT_EQ(bear.getCurHp(), 400);
    EXPECT_EQ(wolf.getCurHp(), 950);
    // One activation brings the count to 3, so it is not a number of casts.
    EXPECT_EQ(skill.skillUseCount, 3);
    // A run stays known by its id after it has ended.
    EXPECT_TRUE(skill.HasRun(5));
    EXPECT_FALSE(skill.isActivated());
}

TEST_F(SkillTest, LateFramesCatchUpInTheOrderOfTheList) {
    row->oper0 = operation({1, 0.5f, 0.75f});
    row->oper0->healOp = heal(1);
    // The frames end at 0.25, 0.5 and 1.5 s. The last one makes both 1 and 0.75 due, and they run
    // by their index in the list, not by time.
    const std::pair<float, std::vector<std::string>> frames[] = {
        {0.25f, {}}, {0.25f, {"0[1]"}}, {1, {"0[0]", "0[2]"}}};
    skill.activate(1, SkillTarget(bear));
    for (const auto& [step, expected] : frames) {
        told->steps.clear();
        skill.update(step, step);
        EXPECT_EQ(told->steps, expected);
    }
    told->steps.clear();
    wolf.SetAttackSpeed(2);
    skill.activate(2, SkillTarget(bear));
    // At speed 2 a step of 0.25 counts as 0.5 s, enough for the timing at index 1 and no other.
    skill.update(0.25f, 0.25f);
    EXPECT_THAT(told->steps, ElementsAre("0[1]")) << "twice as fast";
}

TEST_F(SkillTest, ARunThatAnOperationEndsGoesNoFurther) {
    row->oper0 = operation({0, 0});
    row->oper0->damageOp = damage(1);
    row->operSelf = operation({0});
    row->operSelf->healOp = heal(1);
    battle.world.events.addEventCallback([&] {
        struct Stop : IWorldEventCallback {
            explicit Stop(Skill& skill) : skill(skill) {}
            void onExecuteOperationProcToTarget(Monster&, Skill&, const SkillOperation&, int32_t, int32_t,
                                                Monster&, const OperationResult&) override {
                // Ends the run from inside its own first hit, while a second hit and the self heal
                // are due in the same update. Neither may follow, so the skill has to look again
                // after each operation whether it still runs.
                skill.deactivate(true);
            }
            Skill& skill;
        };
        return std::make_shared<Stop>(skill);
    }());
    skill.activate(1, SkillTarget(bear));
    skill.update(0.1f, 0.1f);
    EXPECT_THAT(told->steps, ElementsAre("0[0]"));
}

TEST_F(SkillTest, AReactionRunsAtOnceAndStaysUntilItIsEnded) {
    row->triggerType = MonsterSkillTriggerType::OnDamaged;
    row->oper0 = operation({});
    row->oper0->healOp = heal(1);
    row->oper1 = operation({0.5f});
    row->oper1->healOp = heal(1);
    skill.activatePassive(3, SkillTarget(bear));
    // An operation without timings is due at once, and a passive performs it inside
    // activatePassive, before any update.
    EXPECT_THAT(told->steps, ElementsAre("0[0]"));
    for (int32_t i = 0; i < 9; ++i) skill.update(1, 1);
    EXPECT_THAT(told->steps, ElementsAre("0[0]", "1[0]"));
    // Nine seconds after its last step the run is still active, as nothing but an explicit end or
    // a cooldown closes a reaction here.
    EXPECT_TRUE(skill.isActivated());
    EXPECT_EQ(skill.skillUseCount, 0) << "only what is used by choice counts";

    row->cooltime = 2;
    skill.activatePassive(4, SkillTarget(bear));
    EXPECT_FALSE(skill.isActivated());
    // With a cooldown, run 4 performs 0[0] at once and is over, so its 1[0] never comes: two steps
    // from before and one new.
    EXPECT_EQ(told->steps.size(), 3u);
}

TEST_F(SkillTest, AClientWaitsForTheProjectilesOfTheServer) {
    battle.world.isServer = false;
    row->projectile = std::make_shared<SkillProjectileFireData>();
    row->projectile->timings = std::vector{0.5f};
    row->projectile->fireToMulti = true;
    skill.activate(1, SkillTarget(bear));
    skill.update(1, 1);
    EXPECT_TRUE(skill.isActivated());
    // The row has one timing, so 1 and -1 name none. They must neither count as the awaited
    // projectile nor disturb the run.
    skill.setProjectileCreated(1);
    skill.setProjectileCreated(-1);
    skill.update(1, 1);
    EXPECT_TRUE(skill.isActivated());
    // The projectile of timing 0 was all the run waited for, and the next update ends it.
    skill.setProjectileCreated(0);
    skill.update(1, 1);
    EXPECT_FALSE(skill.isActivated());
}

TEST_F(SkillTest, TravelsWhileItRuns) {
    // Writes one skill and reads it into another, as if between two machines. The bytes are kept
    // in a variable of their own so that they outlive the reader.
    const auto send = [](Skill& from, Skill& to) {
        SynchronizerMem out(100);
        from.sync(out);
        const std::vector<uint8_t> bytes = out.getBuffer();
        SynchronizerMem in(bytes);
        to.sync(in);
    };
    row->oper0 = operation({0.5f, 1});
    row->oper0->healOp = heal(1);
    skill.activate(4, SkillTarget(bear));
    // At 0.75 s the step at 0.5 is done and the one at 1 is open, so the copy must take over both
    // facts.
    skill.update(0.75f, 0.75f);

    // The reader's row has a third timing for which the sender has no mark. It has to count as not
    // yet done, while 0[0] must not run again.
    const auto longer = std::make_shared<SkillData>();
    longer->targetType = row->targetType;
    longer->oper0 = operation({0.5f, 1, 1.25f});
    longer->oper0->healOp = heal(1);
    Skill copy(wolf, longer);
    send(skill, copy);
    EXPECT_EQ(copy.SkillRunId(), 4);
    EXPECT_EQ(copy.ElapsedTime(), 0.75f);
    EXPECT_EQ(copy.target.getMonster(battle.world), &bear);
    told->steps.clear();
    copy.update(1, 1);
    EXPECT_THAT(told->steps, ElementsAre("0[1]", "0[2]")) << "the tables of the reader count";

    skill.deactivate(true);
    skill.skillUseCount = 9;
    copy.activate(5, SkillTarget(bear));
    send(skill, copy);
    // An idle sender also ends the run 5 that the copy had begun, but its use count is not taken
    // over.
    EXPECT_FALSE(copy.isActivated());
    EXPECT_NE(copy.skillUseCount, 9);
}

TEST_F(SkillTest, DamagedBytesLeaveNoProjectileHalfMade) {
    row->projectile = std::make_shared<SkillProjectileFireData>();
    row->projectile->timings = std::vector{0.5f};
    const Visit damaged{[&](ISynchronizer& s) {
        int32_t runId = 4, useCount = 1;
        float elapsed = 0;
        SkillTarget aim(bear);
        // The flag lists disagree in length: one is empty, another has an entry for the single
        // timing. The skill must bring them in line with its own row before update uses them by
        // index.
        List<bool> created, fired = std::vector{false}, none;
        s.sync("skillRunId", runId);
        s.sync("skillUseCount", useCount);
        s.sync("elapsedTime", elapsed);
        s.sync("target", aim);
        for (List<bool>* const flags : {&created, &fired, &none, &none, &none}) s.sync("flags", *flags);
    }};
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(damaged);
    SynchronizerMem in(bytes);
    skill.sync(in);
    EXPECT_TRUE(skill.isActivated());
    skill.update(1, 1);
    // The projectile step at 0.5 s is handled as usual, and the run can still end.
    EXPECT_FALSE(skill.isActivated());
}

TEST_F(SkillTest, RandomValuesBelongToTheirNumber) {
    const int32_t first = Skill::getRandom(17);
    EXPECT_NE(Skill::getRandom(18), first);
    EXPECT_EQ(Skill::getRandom(-17), first);
    // The value equals that of a fresh generator made with 0, so earlier calls cannot shift it.
    // The sign of the number does not matter.
    EXPECT_EQ(MersenneTwister(0).getInt(17), first);
}

} // namespace
} // namespace game
