/*
 * Tests positions that are tied to a unit, and the flight paths between two such positions. A
 * position holds an offset in the unit's own directions and is worked out when asked for, so it
 * follows the unit until it is made absolute or the unit leaves the world. The helper writes one
 * in this world and reads it for another, where the unit may be absent.
 */
#include "battle/projectiles/RelativePos.h"

#include "data/combat/MovePath.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

class RelativePosTest : public testing::Test {
protected:
    std::shared_ptr<RelativePos> sent(std::shared_ptr<RelativePos> pos, const BattleWorld& world) {
        SynchronizerMem writer(100);
        RelativePos::sync(pos, writer, battle.world);
        const std::vector<uint8_t> bytes = writer.getBuffer();
        SynchronizerMem reader(bytes);
        // Starts as a real object, so that a null result shows that reading has replaced it.
        auto read = std::make_shared<RelativePos>(world);
        RelativePos::sync(read, reader, world);
        EXPECT_EQ(reader.position(), bytes.size());
        return read;
    }

    const SampleData data;
    TestBattle battle;
    // Refers into the battle and therefore has to be declared after it.
    Monster& wolf = battle.add(Uid::AI, "Wolf"); // 1.2 m high
};

TEST_F(RelativePosTest, FollowsAUnit) {
    // Turned by 90 degrees, the offset of 1 along z points along x: 10 + 1 = 11. The "center" adds
    // 0.36 in height.
    wolf.initPosRot({10, 1, 20}, 90);
    RelativePos feet(battle.world, &wolf, {0, 0, 1});
    RelativePos body(battle.world, &wolf, "center", {0, 0, 1});
    EXPECT_EQ(feet.getPosition(), Vector3(11, 1, 20));
    EXPECT_EQ(body.getPosition(), Vector3(11, 1.36f, 20));
    // Fixes the place as it is now; later moves of the wolf affect the other position alone.
    body.makeAbsolute();
    wolf.initPosRot({}, 0);
    EXPECT_EQ(feet.getPosition(), Vector3(0, 0, 1));
    EXPECT_EQ(body.getPosition(), Vector3(11, 1.36f, 20));
    EXPECT_EQ(RelativePos(battle.world, {1, 2, 3}).getPosition(), Vector3(1, 2, 3));
}

TEST_F(RelativePosTest, StaysWhereItsUnitLeftTheWorld) {
    const auto feet = std::make_shared<RelativePos>(battle.world, &wolf, Vector3{0, 0, 1});
    const auto body = std::make_shared<RelativePos>(battle.world, &wolf, "center", Vector3{0, 0, 1});
    // Moved after both positions were made, so 11,1,20 shows that they keep the last place of the
    // unit and not the one they began with.
    wolf.initPosRot({10, 1, 20}, 90);
    battle.world.removeEntity(wolf.getUid());
    EXPECT_EQ(feet->monster(), nullptr);
    EXPECT_EQ(feet->getPosition(), Vector3(11, 1, 20));
    EXPECT_EQ(body->getPosition(), Vector3(11, 1.36f, 20));
    EXPECT_EQ(sent(body, battle.world)->getPosition(), Vector3(11, 1.36f, 20)) << "also for others";
}

TEST_F(RelativePosTest, FindsItsUnitOnceItIsThere) {
    const auto pos = std::make_shared<RelativePos>(battle.world, &wolf, "center", Vector3{0, 0, 1});
    wolf.initPosRot({10, 1, 20}, 90);
    TestBattle other;
    const auto read = sent(pos, other.world);
    EXPECT_EQ(read->monsterUid, wolf.getUid());
    // The unit is unknown here, which leaves the bare offset, without the height of the "center".
    // The uid is kept, so once a unit with it is added the same object finds it: 5 + 1 = 6 along
    // z.
    EXPECT_EQ(read->getPosition(), Vector3(0, 0, 1));
    other.world.addEntity(other.world.createMonster(wolf, {5, 0, 5}, 0));
    EXPECT_EQ(read->getPosition(), Vector3(5, 0.36f, 6));
    EXPECT_EQ(sent(nullptr, other.world), nullptr);
}

TEST_F(RelativePosTest, FlightsHaveAShape) {
    using enum MovePath::MoveType;
    const RelativePos start(battle.world, {0, 0, 0}), target(battle.world, {10, 0, 0});
    struct Case {
        MovePath path;
        float t;
        Vector3 pos;
    };
    // The curved heights fit 2 * t * (1 - t) * 4: 2 in the middle, 0 at both ends, and -6 at 1.5,
    // past the target, unless clamped. The dropped ones fit 8 * (1 - (t / 0.5)^2): 8, then 6, then
    // 0 at half-way. With 0 instead of 0.5 there is no drop, so nothing is divided by it.
    const Case cases[] = {
        {{Curved, 0.5f, 4}, 0, {}},
        {{Curved, 0.5f, 4}, 0.5f, {5, 2, 0}},
        {{Curved, 0.5f, 4}, 1, {10, 0, 0}},
        {{Curved, 0.5f, 4}, 1.5f, {15, -6, 0}},
        {{CurvedClamp, 0.5f, 4}, 1.5f, {10, 0, 0}},
        {{AngleCurved, 0.5f, 4}, 0.5f, {5, 0, -2}}, // leans to the right by 90 degrees
        {{Direct}, 0.25f, {2.5f, 0, 0}},
        {{Direct}, 1.5f, {10, 0, 0}},
        {{DirectClamp}, 1.5f, {10, 0, 0}},
        {{FixedAtStart}, 0.5f, {}},
        {{FixedAtTarget}, 0.5f, {10, 0, 0}},
        {{DroppedDirect, 0.5f, 8}, 0, {0, 8, 0}},
        {{DroppedDirect, 0.5f, 8}, 0.25f, {2.5f, 6, 0}},
        {{DroppedDirect, 0.5f, 8}, 0.5f, {5, 0, 0}},
        {{DroppedDirect, 0, 8}, 0, {}},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(MovePath::getPos(c.path, start, target, c.t, 90), c.pos) << toText(c.path.moveType) << c.t;
    }
    EXPECT_EQ((MovePath{Curved, 0.5f, 2}.CalcDuration({10, 0, 0}, {}, 4)), 3);
    // Clamped, 10 m at speed 4 take 10 / 4 = 2.5 seconds; the same curve without the clamp takes
    // half a second longer.
    EXPECT_EQ((MovePath{CurvedClamp, 0.5f, 2}.CalcDuration({10, 0, 0}, {}, 4)), 2.5f);
}

} // namespace
} // namespace game
