/*
 * A hero in a small battle works, is flung away, is revived, rides and walks, and each test moves
 * time on by hand with after(). The actions compete for the same unit, so much of this is about
 * which one wins, what it blocks meanwhile and what is left when it ends. Events are gathered as
 * text in notes, whose exact content also shows that nothing was announced twice. The last test
 * carries the state of a walk over to a second unit as bytes.
 */
#include <gmock/gmock.h>

#include "battle/actions/MoveToTargetAction.h"
#include "battle/actions/OperateAction.h"
#include "battle/actions/ReviveAction.h"
#include "battle/actions/WarpAction.h"
#include "data/pets/VehicleData.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/SampleData.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

class Actions : public testing::Test {
protected:
    // A speed of 2 makes half a second of walking one metre. The listeners write a space after
    // every entry, so expected texts end with one, and work without a target leaves out the word
    // tree.
    Actions() {
        hero.SetMoveSpeed(2);
        events.onOperateStarted.add(
            [this](OperateType type, Monster&, Entity* target, float duration, int32_t quest, int32_t task) {
                notes += format("{0} {1}s {2}/{3} {4}", type, duration, quest, task, target ? "tree " : "");
            });
        events.onOperateEnded.add([this](OperateType type, Monster&, Entity*, bool finished) {
            notes += format("{0}:{1} ", type, finished);
        });
    }
    Vector3 after(float seconds) {
        hero.update(seconds, 0);
        return hero.getPos();
    }

    const SampleData data;
    TestBattle battle;
    BattleWorldEvents& events = battle.world.events;
    Monster& hero = battle.add(Uid::PC, "Crusader");
    std::string notes;
};

TEST_F(Actions, WorkTakesItsTime) {
    Monster& tree = battle.add();
    tree.setPos({1, 0, 0});
    hero.rideOn("Pony");
    // Starting work turns the hero to the tree at +x, which is a rotation of 90, and takes him off
    // the pony. Two seconds of work are a quarter done after 0.5, and the frame that reaches 2
    // frees him again.
    hero.operate(OperateType::Harvest, tree.getUid(), 2, 7, 1);
    EXPECT_EQ(hero.getRot(), 90);
    EXPECT_FALSE(hero.isRiding());
    EXPECT_FALSE(hero.canMove());
    after(0.5f);
    EXPECT_EQ(hero.getOperateActionRate(), 0.25f);
    EXPECT_TRUE(hero.IsOperating(OperateType::Harvest));
    after(1.5f);
    EXPECT_TRUE(hero.canMove());
    EXPECT_EQ(notes, "Harvest 2s 7/1 tree Harvest:True ");
}

TEST_F(Actions, AStepInterruptsWork) {
    hero.operate(OperateType::Mine, 0, 2, 0, 0);
    // Direction 4 is +x. The step is not lost to the interruption: the whole half second goes into
    // walking, and the work ends with finished as false and its completion back at 0.
    hero.setMoveDir(4);
    EXPECT_EQ(after(0.5f), Vector3(1, 0, 0)) << "in the same frame";
    EXPECT_EQ(notes, "Mine 2s 0/0 Mine:False ");
    EXPECT_EQ(hero.operateAction->GetCompletionRate(), 0);
    // With a duration of zero there is nothing to divide by, so the rate has to come out as 1 and
    // not as NaN.
    hero.operate(OperateType::Mine, 0, 0, 0, 0);
    EXPECT_EQ(hero.getOperateActionRate(), 1) << "one that takes no time is complete";
}

TEST_F(Actions, NobodyCanWorkWhileHeIsStunnedOrFlungAway) {
    hero.addLegacyState(1, MonsterStateType::Stun, false, {}, 5, nullptr);
    EXPECT_FALSE(OperateAction::isPossible(hero));
    hero.removeState(MonsterStateType::Stun);
    EXPECT_TRUE(OperateAction::isPossible(hero));
    hero.warpTo(MonsterWarpType::Push, {10, 0, 0}, 0, 1, 0);
    EXPECT_FALSE(OperateAction::isPossible(hero));
}

// It comes before all else but a revival.
TEST_F(Actions, WorkHoldsUpAFlight) {
    const Vector3 start = hero.getPos();
    hero.warpTo(MonsterWarpType::Push, start + Vector3(10, 0, 0), 0, 1, 0);
    hero.operate(OperateType::Mine, 0, 2, 0, 0);
    // The work still has half a second to go here, and the push has not moved the hero at all. It
    // ends during the next frame, whose position is left open; the frame after that must bring the
    // whole flight to its end.
    EXPECT_EQ(after(1.5f), start);
    after(1);
    EXPECT_EQ(after(1), start + Vector3(10, 0, 0));
}

TEST_F(Actions, WorkStartedAtTheEndOfOtherWorkStands) {
    // The listener starts new work while the old is still being ended. Whatever clears the old
    // work must therefore do so before the event, or it would wipe out the fishing. The test for
    // Search keeps the end of the fishing from starting it over again.
    events.onOperateEnded.add([&](OperateType type, Monster&, Entity*, bool) {
        if (type == OperateType::Search) hero.operate(OperateType::Fishing, 0, 1, 0, 0);
    });
    hero.operate(OperateType::Search, 0, 0.5f, 0, 0);
    after(0.5f);
    EXPECT_TRUE(hero.IsOperating(OperateType::Fishing));
    hero.operate(OperateType::Search, 0, 0.5f, 0, 0);
    after(0.1f);
    // The same must hold when work is broken off by hand, here after 0.1 of 0.5 seconds, and not
    // only when it runs out.
    hero.stopOperateAction();
    EXPECT_TRUE(hero.IsOperating(OperateType::Fishing));
}

TEST_F(Actions, WarpsCarryAUnitAway) {
    struct Case {
        float duration, speed;
        std::vector<float> x; // after each half second
    };
    // Ten metres in one second at speed 0 are 5 per half second. Speed 4 makes 2 metres and then
    // jumps the rest when time is up. Speed 100 arrives in the first frame, yet the unit is held
    // until 1.5 seconds have passed. A negative speed leaves it in place until the end.
    const Case cases[] = {{1, 0, {5, 10, 10}},       // evenly
                          {1, 4, {2, 10, 10}},       // too slow, it still arrives in time
                          {1.5f, 100, {10, 10, 10}}, // there early, but not free yet
                          {1, -1, {0, 10, 10}}};
    for (const Case& c : cases) {
        // Puts the hero back at the origin, where each case starts.
        hero.stopMove({});
        hero.warpAction->start(c.duration, {10, 0, 0}, c.speed);
        // Taking the direction away must not cut the warp short.
        hero.setMoveDir(-1);
        EXPECT_FALSE(hero.canMove() || hero.canUseSkill());
        for (const float x : c.x) EXPECT_EQ(after(0.5f), Vector3(x, 0, 0)) << c.speed;
        EXPECT_TRUE(hero.canMove()) << c.speed;
    }
}

TEST_F(Actions, TheDeadComeBack) {
    hero.abilities.setAbility(MonsterAbilityType::MaxHp, 1000);
    hero.abilities.setAbility(MonsterAbilityType::MaxMp, 100);
    hero.setCurHp(0);
    hero.setDidDead(true);
    hero.setSpawnKeepDuration(1); // of its body, which now stays
    hero.reviveStart(0.5f, 0.25f, {3, 0, 0}, 45, true);
    // An order given during the revival is dropped and not kept for later, which is why
    // isMovingDesired is false at the end.
    hero.setMoveDir(4);
    EXPECT_EQ(after(1), Vector3(3, 0, 0)) << "and nothing else";
    EXPECT_TRUE(hero.IsDead() && hero.isReviving());
    // The revival is still running after 1 second and over after 1.5. Only then do the shares of
    // HP and MP and the rotation count, and the body's keep time of 1 second no longer makes the
    // unit vanish.
    after(0.5f);
    EXPECT_FALSE(hero.isReviving() || hero.didDead() || hero.isMovingDesired());
    EXPECT_EQ(hero.getCurHp(), hero.getMaxHp() / 2);
    EXPECT_EQ(hero.getCurMp(), hero.getMaxMp() / 4);
    EXPECT_EQ(hero.getRot(), 45);
    after(10);
    EXPECT_FALSE(hero.shouldDespawn());

    hero.setCurHp(0);
    // The last argument decides who ends the revival: with false no amount of time does, only
    // reviveEndOnClient. A millionth of 1000 HP is 0.001, which leaves 0.
    hero.reviveStart(1e-6f, 1, {}, 0, false);
    after(100);
    EXPECT_TRUE(hero.isReviving()) << "a client waits for the server";
    hero.reviveEndOnClient();
    EXPECT_EQ(hero.getCurHp(), 0) << "less than one";
    EXPECT_EQ(hero.getCurMp(), hero.getMaxMp());
}

TEST_F(Actions, AMountChangesTheSpeed) {
    events.onMonsterRide.add([&](Monster&, const Text& vehicle) { notes += "[" + vehicle.get() + "]"; });
    // The speed on foot is read after a refresh and not taken from the fixture's 2, as getting off
    // has to lead back to this figure.
    hero.refreshParameter();
    const float onFoot = hero.getMoveSpeed();
    hero.rideOn({});
    hero.rideOn("Pony");
    hero.rideOn("Pony");
    EXPECT_EQ(hero.getMoveSpeed(), 7);
    hero.rideOn({});
    EXPECT_EQ(hero.getMoveSpeed(), onFoot);
    // Four calls make two events: getting off without a mount and mounting the same one again are
    // no changes.
    EXPECT_EQ(notes, "[Pony][]");
}

// Whoever joins a battle sees what a unit is doing.
TEST_F(Actions, GoOnWithWhoeverReadsThem) {
    const auto copy = [](ActionState& from, ActionState& to) {
        const std::vector<uint8_t> bytes = SynchronizerMem::Save(from);
        SynchronizerMem s(bytes);
        to.sync(s);
        // The reader must use up exactly what the writer wrote, or whatever follows in a shared
        // stream would be read from the wrong place.
        EXPECT_EQ(s.position(), bytes.size());
    };
    Monster& other = battle.add(Uid::PC, "Crusader");
    other.SetMoveSpeed(2);
    NavPath path;
    path.paths = {{1, 0, 0}, {1, 0, 5}};
    hero.selectMoveToTarget(SkillTarget(Vector3{1, 0, 5}), 0.5f, &path);
    // Two metres lead over the corner at (1, 0, 0) to (1, 0, 1), so the index now stands at the
    // second point.
    after(1);
    copy(*hero.moveToTargetAction, *other.moveToTargetAction);
    EXPECT_EQ(other.getPathIdx(), 1);
    EXPECT_EQ(other.getMoveToDist(), 0.5f);
    // The position is set apart from the action's bytes. From the same place and at the same
    // speed, both units must then take the same step.
    other.setPos(hero.getPos());
    other.update(1, 0);
    EXPECT_EQ(other.getPos(), after(1));

    hero.moveToTargetAction->stop();
    copy(*hero.moveToTargetAction, *other.moveToTargetAction);
    EXPECT_FALSE(other.isMoving());
    EXPECT_EQ(other.getMoveToDist(), 0.5f) << "what has ended does not travel";
}

} // namespace
} // namespace game
