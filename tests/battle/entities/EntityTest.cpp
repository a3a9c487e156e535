/*
 * A minimal entity is placed, turned, locked and copied through bytes in an otherwise empty world.
 * Setters refuse what makes no sense and leave the old value, and reading reports failure by its
 * result and a log line instead of an exception. Position events depend on the entity being in a
 * section, so the first test watches them before and after it gets one.
 */
#include "battle/entities/Entity.h"

#include <gtest/gtest.h>

#include "battle/entities/EntityFactory.h"
#include "battle/world/BattleWorld.h"
#include "data/field/FieldData.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

// The kind is one that can be read from bytes, and the fixed number 7 turns up again in the log
// text at the end.
struct Mark : Entity {
    explicit Mark(BattleWorld& world) : Entity(world) {}
    EntityType entityType() const override { return EntityType::Flag; }
    uint64_t getUid() const override { return 7; }
};

TEST(Entity, StaysWhereItIsForPositionsThatAreNone) {
    const FieldData field;
    BattleWorld world(field);
    Mark mark(world);
    int moves = 0;
    world.events.onEntityPosChanged.add([&](Entity&) { ++moves; });
    mark.setPos({1, 2, 3});
    EXPECT_EQ(moves, 0) << "in no section";
    mark.setSection(0);

    LogCapture log;
    // Either of x and z is enough to refuse a position, and each refusal logs one line and raises
    // no event.
    for (const Vector3& pos : {Vector3{NAN, 0, 0}, {0, 0, NAN}, {INFINITY, 0, 0}, {0, 0, -INFINITY}})
        mark.setPos(pos);
    EXPECT_EQ(mark.getPos(), Vector3(1, 2, 3));
    EXPECT_EQ(moves, 0);
    EXPECT_EQ(log.lines().size(), 4u);
    // Only x and z are checked, so a height of NaN gets through. Just x is compared below because
    // NaN equals nothing, not even itself.
    mark.setPos({4, NAN, 6});
    EXPECT_EQ(mark.getPos().x, 4);
    EXPECT_EQ(moves, 1);
}

TEST(Entity, TurnsAndMovesUnlessItIsLocked) {
    const FieldData field;
    BattleWorld world(field);
    Mark mark(world);
    mark.setDir(Vector3::right);
    EXPECT_FLOAT_EQ(mark.getRot(), 90);
    EXPECT_EQ(mark.getDirection(), Vector3::right);
    // A zero vector points nowhere, so the old rotation stays.
    mark.setDir(Vector3::zero);
    EXPECT_FLOAT_EQ(mark.getRot(), 90);

    mark.lockTransform(true, false);
    // Passing false does not take back the lock set just before: the position stays fixed while
    // the rotation is still free.
    mark.lockTransform(false, false);
    mark.setPos({1, 1, 1});
    mark.setRot(10);
    EXPECT_EQ(mark.getPos(), Vector3::zero);
    EXPECT_EQ(mark.getRot(), 10);
    mark.lockTransform(false, true);
    mark.setDir(Vector3::right);
    EXPECT_EQ(mark.getRot(), 10);
    // Initial placement goes past the locks that held back setPos and setRot.
    mark.initPosRot({1, 1, 1}, 20);
    EXPECT_EQ(mark.getPos(), Vector3::one);
}

TEST(Entity, OnlyKindsThatTravelAreReadFromBytes) {
    const FieldData field;
    BattleWorld world(field);
    Mark mark(world);
    mark.initPosRot({1, 2, 3}, 45);
    std::vector<uint8_t> bytes = Entity::Write(mark);

    Mark copy(world);
    EXPECT_TRUE(Entity::Sync(copy, bytes));
    EXPECT_EQ(copy.getPos(), mark.getPos());
    EXPECT_EQ(copy.getRot(), 45);

    LogCapture log;
    // Same fields but another kind, so the kind stored in the bytes has to be compared before
    // anything is copied; the position must still be zero afterwards.
    struct Storm : Mark {
        using Mark::Mark;
        EntityType entityType() const override { return EntityType::Storm; }
    } storm(world);
    EXPECT_FALSE(Entity::Sync(storm, bytes));
    EXPECT_EQ(storm.getPos(), Vector3::zero);
    bytes.resize(5);
    EXPECT_FALSE(Entity::Sync(copy, bytes)) << "cut off";
    EXPECT_EQ(Entity::Read({}, world), nullptr);
    // The unknown 99 has to stay last, since the final log line is expected to be about it.
    for (const EntityType type :
         {EntityType::None, EntityType::Npc, EntityType::DropBox, EntityType::PartyMark, EntityType{99}}) {
        EXPECT_EQ(EntityFactory::Create(type, world), nullptr);
    }
    const std::vector<std::string> lines = log.lines();
    EXPECT_EQ(lines.front(), "EntityType is diffenent 7 Storm Flag");
    EXPECT_EQ(lines.back(), "Invalid entityType 99");
}

} // namespace
} // namespace game
