#include <gmock/gmock.h>

#include "battle/commands/Cmd.h"
#include "battle/skills/Skill.h"
#include "core/time/GameTime.h"
#include "data/combat/DamageInfo.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/battle/TestBattle.h"
#include "tests/support/battle/TestBrain.h"

namespace game {
namespace {

using testing::ElementsAre;

class MonsterUpdate : public testing::Test {
protected:
    struct Order : Cmd {
        Order(float delay, std::function<void()> run) : run(std::move(run)) {
            remainTick = GameTime::secToTicks(delay);
        }
        CmdTypes type() const override { return CmdTypes::ResetPos; }
        void apply(int64_t, BattleWorld&) override { run(); }
        std::string ToString() const override { return ""; }
        void doSync(ISynchronizer&) override {}

        std::function<void()> run;
    };
    void order(const char* name, float delay = 0) {
        wolf.addCmd(std::make_shared<Order>(delay, [this, name] { done.push_back(name); }));
    }

    const TestRegistry registry;
    TestBattle battle;
    Monster& wolf = battle.add();
    std::vector<std::string> done;
};

TEST_F(MonsterUpdate, OrdersRunWhenTheyAreDue) {
    order("late", 0.5f);
    order("first");
    order("second");
    wolf.update(0.3f, 0);
    EXPECT_THAT(done, ElementsAre("first", "second"));
    wolf.update(0.3f, 0);
    EXPECT_THAT(done, ElementsAre("first", "second", "late"));
    EXPECT_FALSE(wolf.HasCmd());

    order("too late");
    wolf.setServerDead();
    wolf.update(0.1f, 0);
    EXPECT_EQ(done.size(), 3u);
    EXPECT_FALSE(wolf.HasCmd());
}

TEST_F(MonsterUpdate, AnOrderThatFailsDoesNotComeBack) {
    wolf.addCmd(std::make_shared<Order>(0, [] { throw InvalidOperationException("no"); }));
    order("next");
    EXPECT_THROW(wolf.update(0.1f, 0), InvalidOperationException);
    wolf.update(0.1f, 0);
    EXPECT_THAT(done, ElementsAre("next"));
}

TEST_F(MonsterUpdate, ATemporaryUnitLeaves) {
    wolf.setSpawnKeepDuration(0.2f);
    order("never");
    EXPECT_FALSE(wolf.shouldDespawn());
    battle.world.update(0.25f, 0);
    EXPECT_TRUE(wolf.IsRemovedFromWorld());
    EXPECT_TRUE(done.empty());
}

TEST_F(MonsterUpdate, DiesSoonAfterTheServerSaysSo) {
    wolf.setServerDead();
    wolf.update(0.3f, 0);
    EXPECT_FALSE(wolf.IsDead());
    wolf.update(0.3f, 0);
    EXPECT_TRUE(wolf.didDead());
}

TEST_F(MonsterUpdate, DelaysRunOut) {
    wolf.setActionDelay(0.5f);
    wolf.setMoveDelay(1);
    wolf.update(0.75f, 0);
    EXPECT_EQ(wolf.getActionDelay(), 0);
    EXPECT_EQ(wolf.getMoveDelay(), 0.25f);
}

TEST_F(MonsterUpdate, ThinksLast) {
    const auto brain = std::make_shared<TestBrain>();
    wolf.setBrain(brain);
    wolf.update(0.25f, 0);
    EXPECT_THAT(brain->steps, ElementsAre(0.25f));
    wolf.setDir({1, 0, 0});
    EXPECT_EQ(wolf.getRot(), 0) << "a brain may hold it";
}

TEST_F(MonsterUpdate, AFieldKeepsItsAttackersApart) {
    TestBattle field(BattleType::Field);
    for (Monster* const unit : {&wolf, &field.add()}) {
        const bool limited = unit != &wolf;
        for (int32_t attackers = 0; attackers < 4; ++attackers) {
            EXPECT_TRUE(unit->canBeSetTarget());
            unit->onSetTarget();
        }
        EXPECT_EQ(unit->canBeSetTarget(), !limited) << "30 for each, 100 at most";
        unit->update(2, 0);
        EXPECT_TRUE(unit->canBeSetTarget()) << "10 less each second";
        unit->onSetTarget();
        unit->onReleaseTarget();
        EXPECT_TRUE(unit->canBeSetTarget());
    }
}

// Cooldowns go by the wall clock. A server forgives the last 1.5 seconds.
TEST_F(MonsterUpdate, SkillsCoolDown) {
    const DateTimeOffset start = TestClock::utc(2026, 1, 5);
    TestClock clock(start);
    const auto cooling = [&](int32_t type, float after, bool server) {
        clock.set(start + GameTime::secToTicks(after));
        battle.world.isServer = server;
        int64_t remain = 0, total = 0;
        const bool is = wolf.getCooltime(type, remain, total);
        return std::tuple(is, GameTime::ticksToSec(remain), GameTime::ticksToSec(total));
    };
    wolf.addCooltime(7, 10, false);
    EXPECT_EQ(cooling(7, 4, false), std::tuple(true, 6, 10));
    EXPECT_EQ(cooling(7, 9.875f, false), std::tuple(true, 0.125f, 10));
    EXPECT_EQ(cooling(7, 9.875f, true), std::tuple(false, 0.125f, 10));
    EXPECT_EQ(cooling(8, 0.25f, false), std::tuple(true, 0.75f, 1)) << "any use delays all skills";
    EXPECT_EQ(cooling(8, 0.25f, true), std::tuple(false, 0.75f, 1));
    EXPECT_EQ(cooling(8, 4, false), std::tuple(false, 0, 1));

    clock.set(start);
    wolf.setCooltime(7, GameTime::secToTicks(2), GameTime::secToTicks(20));
    EXPECT_EQ(cooling(7, 1.5f, false), std::tuple(true, 0.5f, 20));
    wolf.update(0.01f, 0);
    EXPECT_EQ(wolf.GetCooltimes().size(), 1u);
    clock.set(start + GameTime::secToTicks(2));
    wolf.update(0.01f, 0);
    EXPECT_TRUE(wolf.GetCooltimes().empty());

    wolf.addCooltime(7, 10, false);
    wolf.setCooltime(7, 0, 0);
    EXPECT_EQ(wolf.getCooltime(7), nullptr);

    clock.set(start);
    wolf.setCooltime(7, GameTime::secToTicks(0.5f), GameTime::secToTicks(5));
    wolf.setCooltime(8, GameTime::secToTicks(0.5f), GameTime::secToTicks(1));
    EXPECT_EQ(cooling(7, 0, false), std::tuple(true, 0.5f, 1)) << "the common delay comes before its own";
}

TEST_F(MonsterUpdate, NoStatesMakeItWalkBackwards) {
    using enum MonsterAbilityType;
    wolf.abilities.setAbility(MoveSpeed, 5);
    wolf.abilities.setAbility(AttackSpeed, 1);
    const auto slowed = std::vector{SkillBuffUnit{MoveSpeed, Amount::Rate(-0.75f)},
                                    SkillBuffUnit{AttackSpeed, Amount::Rate(-0.75f)}};
    for (const uint64_t uid : {1, 2}) {
        wolf.addLegacyState(uid, MonsterStateType::None, false, slowed, 5, nullptr);
    }
    EXPECT_EQ(wolf.getMoveSpeed(), 0);
    EXPECT_EQ(wolf.getAttackSpeed(), 0);
}

TEST_F(MonsterUpdate, AnAbilityShortensCooldowns) {
    const std::pair<float, float> cases[] = {{0, 10}, {0.25f, 7.5f}, {2, 3}, {2e6f, 1}};
    for (const auto& [reduce, seconds] : cases) {
        wolf.abilities.setAbility(MonsterAbilityType::CooltimeReduce, reduce);
        wolf.addCooltime(7, 10, true);
        EXPECT_EQ(GameTime::ticksToSec(wolf.getCooltime(7)->totalTick), seconds) << reduce;
    }
    wolf.addCooltime(7, 10, false);
    EXPECT_EQ(GameTime::ticksToSec(wolf.getCooltime(7)->totalTick), 10);
}

} // namespace
} // namespace game
