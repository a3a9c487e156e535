/*
 * One wolf walks to points, people and units, retreats or follows a direction, while time goes on
 * in equal frames. Each kind of walk replaces the one before it, and listeners may give new orders
 * from inside an event, so the tests fix both the positions and the order of start, stop and
 * arrival. Further cases cover what stops a walk or keeps it from starting: a missing path, walls,
 * death, a delay and positions that are no numbers.
 */
#include <gmock/gmock.h>

#include "battle/actions/MoveToTargetAction.h"
#include "battle/world/RectBoundCollider.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

// A wolf at the origin that walks a metre in each frame of half a second.
class Walking : public testing::Test {
protected:
    Walking() {
        wolf.SetMoveSpeed(2);
        events.onMonsterMoveStarted.add([this](Monster&) { notes += "start "; });
        events.onMonsterStop.add([this](Monster&, const Vector3&) { notes += "stop "; });
        events.onArrivedToNpc.add([this](Monster&, const std::string& npc) { notes += npc + " "; });
    }
    static SkillTarget npc(const char* id, const Vector3& pos) {
        SkillTarget target(pos);
        target.type = SkillTarget::Type::Npc;
        target.npcId = id;
        return target;
    }
    // The path is a single straight leg to the target, with no search for a way around walls.
    void walk(const SkillTarget& target, float dist = 0) {
        NavPath path;
        path.paths = {target.pos};
        wolf.selectMoveToTarget(target, dist, &path);
    }
    Vector3 after(int32_t frames) {
        for (int32_t i = 0; i < frames; ++i) wolf.update(0.5f, 0);
        return wolf.getPos();
    }
    // Blocks so many cells to each side of that one, or only the outermost of them.
    void block(const Vector3& pos, int32_t size, bool filled) {
        battle.world.addDynamicCollider(
            1, std::make_shared<RectBoundCollider>(battle.world.convertToGridPos(pos), GridPos{size, size},
                                                   filled));
    }

    const SampleData data;
    TestBattle battle;
    BattleWorldEvents& events = battle.world.events;
    Monster& wolf = battle.add(Uid::AI, "Wolf");
    std::string notes;
};

TEST_F(Walking, ArrivesOnce) {
    walk(npc("Smith", {4, 0, 0}), 1.5f);
    EXPECT_TRUE(wolf.isMoving());
    EXPECT_EQ(after(2), Vector3(2, 0, 0));
    EXPECT_EQ(wolf.getRot(), 90);
    // Measured to the target itself, without taking off the 1.5 at which the walk may end.
    EXPECT_EQ(wolf.getRemainDist(), 2);
    // The distance would be met at 2.5, and the walk goes 0.1 further, to 2.6, so that the wolf is
    // clearly within it.
    EXPECT_EQ(after(1), Vector3(2.6f, 0, 0)) << "a little into the distance";
    EXPECT_EQ(after(3), Vector3(2.6f, 0, 0));
    EXPECT_EQ(notes, "start stop Smith ");
    EXPECT_FALSE(wolf.isMoving());

    notes.clear();
    walk(npc("Smith", {4, 0, 0}));
    after(1);
    // The wolf is put there at once: from 3.6, three frames of walking would only reach 6.6.
    wolf.stopMove({7, 0, 0});
    EXPECT_EQ(after(3), Vector3(7, 0, 0));
    EXPECT_EQ(notes, "start stop stop ") << "of the walk and of the unit, but no arrival";
}

TEST_F(Walking, AStartInAnswerToAnArrivalStands) {
    // The fixture's listener was added first, so its "stop" is written before this one starts the
    // next walk. Baker is still announced after that start, so the arrival must be that of the old
    // walk and must not end the new one. The limit on x keeps the stop at 3 from starting another.
    events.onMonsterStop.add([&](Monster&, const Vector3& pos) {
        if (pos.x < 2) walk(npc("Smith", {3, 0, 0}));
    });
    walk(npc("Baker", {1, 0, 0}));
    // The first frame reaches the place and the second one notices it, so the new walk has not
    // moved yet.
    EXPECT_EQ(after(2), Vector3(1, 0, 0));
    EXPECT_EQ(notes, "start stop start Baker ");
    EXPECT_EQ(after(3), Vector3(3, 0, 0));
    EXPECT_EQ(notes, "start stop start Baker stop Smith ");
}

TEST_F(Walking, ARetreatInAnswerToTheEndOfOneStands) {
    // Here too the new order comes while the old one is ending. Had the end been completed after
    // the event, the second retreat would be lost and the wolf would stay at 1.
    events.onMonsterStop.add([&](Monster&, const Vector3& pos) {
        if (pos.x < 2) wolf.retreat({3, 0, 0});
    });
    wolf.retreat({1, 0, 0});
    EXPECT_FALSE(wolf.canUseSkill());
    EXPECT_EQ(after(5), Vector3(3, 0, 0));
    EXPECT_TRUE(wolf.canUseSkill());
    EXPECT_EQ(notes, "start stop start stop ");
}

TEST_F(Walking, FollowsAUnitUntilItIsDead) {
    Monster& boar = battle.add(Uid::AI, "Boar");
    boar.setPos({5, 0, 0});
    NavPath path;
    path.paths = {{9, 0, 0}};
    // A negative distance counts as 0. The path leads on to x = 9, so what holds the wolf at 5
    // below is the boar's death and not the end of the way.
    wolf.selectMoveToTarget(SkillTarget(boar), -1, &path);
    EXPECT_EQ(wolf.getMoveToDist(), 0);
    boar.setPos({8, 0, 0});
    EXPECT_EQ(after(5), Vector3(5, 0, 0));
    boar.setCurHp(0);
    EXPECT_EQ(after(2), Vector3(5, 0, 0));
    EXPECT_EQ(notes, "start stop ");
}

TEST_F(Walking, WithoutAPathItEndsSilently) {
    wolf.selectMoveToTarget(SkillTarget(Vector3{4, 0, 0}), 0, nullptr);
    EXPECT_EQ(after(2), Vector3());
    // There is a start but no stop, since nothing was ever walked.
    EXPECT_EQ(notes, "start ");
    EXPECT_TRUE(wolf.isIdle(true));
}

TEST_F(Walking, ADirectionEndsTheWalkToATarget) {
    walk(npc("Smith", {9, 0, 0}));
    after(1);
    wolf.setMoveDir(0);
    // Direction 0 is +z, and two frames make two metres from where the walk was left.
    EXPECT_EQ(after(2), Vector3(1, 0, 2));
    EXPECT_EQ(wolf.getMoveDir(), 0);
    wolf.setMoveDir(4);
    EXPECT_EQ(after(1), Vector3(2, 0, 2));
    wolf.setMoveDir(-1);
    EXPECT_EQ(after(3), Vector3(2, 0, 2));
    EXPECT_EQ(wolf.getMoveDir(), -1);
    // One stop belongs to the walk and one to the end of the direction. Taking up a direction or
    // changing it adds no start, and Smith is never reached.
    EXPECT_EQ(notes, "start stop stop ");
}

TEST_F(Walking, EndsOutsideOfWalls) {
    wolf.setMoveDir(4);
    after(1);
    // The wall goes up around the wolf, on the one cell it stands in. When it stops, it is moved
    // to the centre of a free cell next to it.
    block({1, 0, 0}, 0, true);
    wolf.setMoveDir(-1);
    EXPECT_EQ(after(1), Vector3(0.5f, 0, 0.5f));
}

TEST_F(Walking, SomeCannotWalk) {
    // Leaves the direction set, so a unit that was held back goes on trying in later frames.
    const auto moved = [&](Monster& unit) {
        const Vector3 from = unit.getPos();
        unit.SetMoveSpeed(2);
        unit.setMoveDir(4);
        unit.update(0.5f, 0);
        return unit.getPos() != from;
    };
    EXPECT_FALSE(moved(battle.add(Uid::AI, "unknown"))) << "a race whose row has no speed";
    EXPECT_TRUE(moved(battle.add(Uid::PC, "Crusader")));
    // The delay of 1 second is longer than the frame of 0.5, so it is clearing it that sets the
    // wolf free.
    wolf.setMoveDelay(1);
    EXPECT_FALSE(moved(wolf));
    wolf.clearMoveDelay();
    EXPECT_TRUE(moved(wolf));

    wolf.setCurHp(0);
    EXPECT_FALSE(moved(wolf));
    // Clears the direction left over from moved() and whatever that announced, so that notes holds
    // only what the two orders below cause.
    wolf.setMoveDir(-1);
    notes.clear();
    walk(SkillTarget(Vector3{9, 0, 9}));
    wolf.retreat({9, 0, 9});
    EXPECT_EQ(after(1), wolf.getPos());
    EXPECT_FALSE(wolf.isMoving());
    EXPECT_EQ(notes, "") << "the dead hear no orders";
}

// Walls can hold up a walk for good, however long it is.
TEST_F(Walking, EndlessWalksEnd) {
    // Five cells square with only the rim blocked: the start at (0.5, 0, 0.5) is inside, the goal
    // at 9 is outside.
    block({}, 2, false);
    NavPath path;
    path.paths = {{9, 0, 0.5f}};
    // Taking steps off the distance until none is left would never finish with infinity, and NaN
    // fails every comparison. The walk has to end at the wall instead, short of x = 2.
    for (const float dist : {1e9f, INFINITY, NAN}) {
        int32_t idx = 0;
        EXPECT_LT(path.move(dist, {0.5f, 0, 0.5f}, idx, battle.world).x, 2) << dist;
    }
}

TEST_F(Walking, NeverGoesToAPlaceThatIsNone) {
    const LogCapture refusals;
    for (const float x : {INFINITY, -INFINITY, NAN}) {
        wolf.stopMove({x, 0, 0});
        // Two frames are a full second, far more than the warp's 0.1, so a target that had been
        // accepted would show in the position.
        wolf.warpTo(MonsterWarpType::Teleport, {x, 0, 0}, 0, 0.1f, 1000);
        EXPECT_EQ(after(2), Vector3()) << x;
    }
}

} // namespace
} // namespace game
