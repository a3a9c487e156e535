// Where a client says that its character stands.
#include <gtest/gtest.h>

#include <array>

#include "battle/commands/PlayerCmds.h"
#include "battle/monsters/Monster.h"
#include "battle/world/NavPath.h"
#include "data/field/FieldData.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/Movement.h"
#include "messages/login/Ping.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"

namespace game {
namespace {

using namespace NetMsg;

class WalkingTest : public testing::Test {
protected:
    WalkingTest() { hero.travel("WolfMeadow"); }

    Vector3 place() const { return hero.there().unit()->getPos(); }
    // The place so many metres further into the field, on free ground.
    Vector3 ahead(float metres) const {
        const BattleWorld& world = hero.there().battle->world();
        const Vector3 way = (world.fieldData.getCenterPos().pos - place()).GetNormalized() * metres;
        return world.getNearestMovablePosFromImmovable(place() + way);
    }
    void say(const Vector3& pos, float secondsBehind = 0.2f) {
        MoveState step;
        step.monsterUid = hero.team->Id();
        step.dirIdx = -1;
        step.pos = Vec3{pos.x, pos.y, pos.z};
        NetMsgExtension::Request(step, hero.client);
        TestHero::wait(secondsBehind);
    }
    void order(Cmd& cmd) {
        cmd.monsterUid = hero.team->Id();
        NetMsg_CmdReq request(cmd);
        NetMsgExtension::Request(request, hero.client);
        TestHero::wait(0.2f);
    }

    TestEngine engine;
    TestGame game;
    TestHero hero{game, "Hunter", "Crusader"};
};

TEST_F(WalkingTest, NobodyIsElsewhereAtOnce) {
    const Vector3 before = place(), far = ahead(65);
    ASSERT_GT(Vector3::Distance(before, far), 50);
    say(far);
    ResetPosCmd stop;
    stop.pos = far;
    order(stop);
    WarpToTargetCmd warp;
    warp.target = far;
    order(warp);
    EXPECT_LT(Vector3::Distance(place(), before), 1);
    hero.unit()->setPos(far);
    say(far);
    EXPECT_LT(Vector3::Distance(hero.unit()->getPos(), before), 1) << "his client hears it";

    for (int i = 0; i < 50; ++i) say(ahead(5)); // ten seconds
    EXPECT_LT(Vector3::Distance(place(), before), 55) << "nor by many small steps";
}

// He is put back to where the server has him, on his way, and no longer goes on.
TEST_F(WalkingTest, WhoIsPutBackStopsAllTheSame) {
    hero.walkTo(SkillTarget(ahead(20)), 0.1f);
    TestHero::wait(0.5f);
    ASSERT_TRUE(hero.there().unit()->isMoving());
    hero.unit()->setPos(ahead(60));
    hero.stop();
    TestHero::wait(1);
    EXPECT_FALSE(hero.there().unit()->isMoving());
    EXPECT_LT(Vector3::Distance(hero.unit()->getPos(), place()), 0.1f);
}

// The way from one side of a wall to the other is as long as the way round it.
TEST_F(WalkingTest, NobodyGoesThroughWalls) {
    hero.travel("GoblinCamp"); // which has a fence
    const BattleWorld& world = hero.there().battle->world();
    const auto wayTo = [&](const Vector3& from, const Vector3& to) {
        std::vector<Vector3> way;
        if (!world.buildPath3(from, to, way, true)) return 1000.0f;
        float metres = 0;
        for (Vector3 last = from; const Vector3& each : way)
            metres += Vector3::Distance(std::exchange(last, each), each);
        return metres;
    };
    int walls = 0;
    for (int32_t x = 1; x < world.getGridWidth() - 2; ++x) {
        for (int32_t y = 2; y < world.getGridHeight(); y += 5) {
            const GridPos here{x, y}, there{x + 2, y};
            if (!world.isMovable(here) || !world.isMovable(there)) continue;
            const Vector3 from = world.convertToScreenPos(here), to = world.convertToScreenPos(there);
            if (wayTo(from, to) < 40) continue;
            ++walls;
            hero.there().unit()->setPos(from);
            say(to);
            EXPECT_LT(Vector3::Distance(place(), from), 1) << x << ' ' << y;
            say((from + to) / 2);
            say(to);
            EXPECT_GT(Vector3::Distance(place(), to), 1) << x << ' ' << y << " in two steps";
        }
    }
    EXPECT_GT(walls, 0);
}

TEST_F(WalkingTest, WhatTheNetworkHeldUpCounts) {
    TestHero::wait(3);
    const Vector3 goal = ahead(hero.unit()->getMoveSpeed() * 3); // for so many seconds
    say(goal);
    EXPECT_LT(Vector3::Distance(place(), goal), 1);
}

// What he could not have walked meanwhile does not.
TEST_F(WalkingTest, NobodyLeapsAfterASilence) {
    TestHero::wait(10);
    const Vector3 before = place();
    say(ahead(hero.unit()->getMoveSpeed() * 4 + 3));
    EXPECT_LT(Vector3::Distance(place(), before), 1);
}

TEST_F(WalkingTest, NobodyLeapsByMountingAfterASilence) {
    TestHero::wait(10);
    const Vector3 before = place();
    hero.there().unit()->rideOn("Horse");
    say(ahead(25));
    EXPECT_LT(Vector3::Distance(place(), before), 1);
}

// A player who is heard all the time was not held up by the network.
TEST_F(WalkingTest, NobodyLeapsOnAGoodLine) {
    for (int i = 0; i < 10; ++i) say(place());
    const Vector3 goal = ahead(12), before = place();
    say(goal);
    EXPECT_LT(Vector3::Distance(place(), before), 1);
    const std::array parts{ahead(4), ahead(8), ahead(12), ahead(16)};
    for (const Vector3& each : parts) say(each, 0.02f);
    EXPECT_LT(Vector3::Distance(place(), before), 7) << "nor in parts";
    TestHero::wait(4);
    say(goal);
    EXPECT_LT(Vector3::Distance(place(), goal), 1);
}

// Players do not leap again and again either: whoever carries a flag would be home at once.
TEST_F(WalkingTest, NobodyRunsByLeaps) {
    for (int i = 0; i < 10; ++i) say(place());
    const Vector3 before = place();
    for (int i = 0; i < 5; ++i) say(ahead(4), 0.5f);
    EXPECT_LT(Vector3::Distance(place(), before), 9);
}

// Who is heard while he stands there was not held up, whatever he says.
TEST_F(WalkingTest, NobodyLeapsBehindOtherWords) {
    for (int i = 0; i < 20; ++i) {
        NetMsgExtension::Request(Ping(), hero.client);
        TestHero::wait(0.2f);
    }
    const Vector3 before = place();
    say(ahead(12));
    EXPECT_LT(Vector3::Distance(place(), before), 1);
}

// Who turns all the time is never where the server has him: it hears of each turn half a second too late.
TEST_F(WalkingTest, WhoTurnsOftenOnASlowLineGoesOn) {
    const float speed = hero.unit()->getMoveSpeed(), between = 0.2f;
    Vector3 at = place();
    for (int i = 0; i < 200; ++i) {
        const bool back = i / 3 % 2 == 1;
        if (i % 3 == 0) hero.there().unit()->setPos(at + Vector3(0, 0, back ? speed : -speed) * 0.5f);
        at = at + Vector3(0, 0, back ? -speed : speed) * between;
        say(at);
        ASSERT_LT(Vector3::Distance(place(), at), 1) << i;
    }
}

TEST_F(WalkingTest, WhoIsBoundStays) {
    hero.there().unit()->addLegacyState(1, MonsterStateType::Stun, false, {}, 60, nullptr);
    const Vector3 before = place();
    for (int i = 0; i < 20; ++i) say(ahead(2));
    EXPECT_LT(Vector3::Distance(place(), before), 6);
}

// Nobody builds a tower, or gathers herbs, while he runs from his enemies.
TEST_F(WalkingTest, WhoWorksStaysThere) {
    Monster& unit = *hero.there().unit();
    const NpcPointData& herbs = *unit.world.fieldData.findNpc(NpcType::Resource);
    unit.setPos(herbs.pos);
    OperateCmd work;
    work.targetId = herbs.uid();
    order(work);
    say(ahead(1));
    EXPECT_TRUE(unit.isHarvesting());
    say(ahead(4));
    EXPECT_FALSE(unit.isHarvesting());
    unit.setPos(herbs.pos);
    unit.addLegacyState(1, MonsterStateType::Stun, false, {}, 5, nullptr);
    order(work);
    EXPECT_FALSE(unit.isHarvesting()) << "a stun ends work, and nobody begins it anew";
}

TEST_F(WalkingTest, OrdersAreShortAndForNow) {
    MoveToTargetCmd walk;
    walk.target.pos = ahead(5);
    walk.path = std::make_shared<NavPath>();
    walk.path->paths.assign(5000, ahead(5));
    const Vector3 before = place();
    order(walk);
    EXPECT_EQ(place(), before);
    ResetPosCmd late;
    late.pos = ahead(3);
    late.remainTick = std::numeric_limits<int64_t>::min();
    order(late);
    EXPECT_LT(Vector3::Distance(place(), late.pos), 0.5f) << "it does not wait for the end of time";
}

// All who are there would hear the name of the field, and whoever comes later would get it, too.
TEST_F(WalkingTest, NobodyGoesToAVeryLongName) {
    MoveToTargetCmd walk;
    walk.target.type = SkillTarget::Type::Npc;
    walk.target.npcId = std::string(65'300, 'a');
    walk.target.pos = ahead(15);
    walk.path = std::make_shared<NavPath>();
    for (int i = 0; i < 2; ++i) walk.path->paths.insert(walk.path->paths.end(), {ahead(15), place()});
    order(walk);
    TestHero late(game, "Late", "Crusader");
    late.travel("WolfMeadow");
    EXPECT_TRUE(late.battle->unit(hero.team->Id()));
}

// Whoever signs in again is no faster.
TEST_F(WalkingTest, NobodyLeapsEachTimeThatHeComesBack) {
    const Vector3 before = place();
    const uint64_t account = hero.there().account->id;
    for (int i = 0; i < 3; ++i) {
        const TestHero again(game, "Hunter", "Crusader", 1, account);
        const Vector3 there = ahead(12);
        MoveState step;
        step.monsterUid = again.team->Id();
        step.dirIdx = -1;
        step.pos = Vec3{there.x, there.y, there.z};
        NetMsgExtension::Request(step, again.client);
        TestHero::wait(0.2f);
    }
    EXPECT_LT(Vector3::Distance(place(), before), 30);
}

} // namespace
} // namespace game
