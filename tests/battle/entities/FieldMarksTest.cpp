/*
 * Checks the marks, portals, objects and damaging boxes that stand in a field for a limited time.
 * Each test builds its entity directly in the fixture's world, then compares it with a copy read
 * back from its bytes or moves its time forward by hand. Lifetimes run down with the frame lengths
 * given to update, whereas the drop box goes by the time stamp in the second argument.
 */
#include "battle/entities/BossMark.h"
#include "battle/entities/Chaos.h"
#include "battle/entities/DropBox.h"
#include "battle/entities/FieldObjectProxies.h"
#include "battle/entities/TempObject.h"
#include "battle/monsters/MonsterLink.h"
#include "core/time/DateTimeOffset.h"
#include "data/items/ItemType.h"
#include "data/modes/ShowDownSingleTable.h"
#include "records/units/MonsterInfo.h"
#include "tests/battle/entities/FieldObjects.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

using FieldMarks = FieldObjects;

TEST_F(FieldMarks, ABossIsMarkedWhereItIsUntilItLeaves) {
    const TestClock clock(TestClock::utc(2024, 5, 1));
    Monster& boss = battle.add(Uid::Boss, "Ogre");
    boss.getInfo()->spawnInfoId = "den";
    boss.initPosRot({3, 0, 4}, 90);
    BossMark lasting(world, boss, false, 2, 7);
    // This mark is made before the boss has a keep duration, and a despawn time of 0 stands for no
    // end.
    EXPECT_EQ(lasting.despawnTime, 0);

    boss.setSpawnKeepDuration(60.9f);
    BossMark mark(world, boss, true, 2, 7);
    const auto copy = sent(mark);
    // The clock is held still, so the end can be compared exactly: the fraction of 60.9 is cut off
    // and 60 is added to the present.
    EXPECT_EQ(copy->despawnTime, TimeUtil::GetCurrentUSec() + 60);
    EXPECT_EQ(copy->bossType, RaceType("Ogre"));
    EXPECT_EQ(copy->spawnInfoId, "den");
    EXPECT_EQ(copy->getPos(), Vector3(3, 0, 4));
    // The mark takes the position of the boss but not its angle of 90.
    EXPECT_EQ(copy->getRot(), 0);
    EXPECT_EQ(copy->spawnTime, 7);
    EXPECT_EQ(copy->area, 2);
    EXPECT_TRUE(copy->isFieldBoss);

    // The link is held on its own, so it can still be asked after the boss has gone; it then
    // points to nothing.
    const auto link = mark.boss;
    world.removeEntity(boss.getUid());
    EXPECT_EQ(link->monster, nullptr);
}

TEST_F(FieldMarks, APortalAndAnObjectLastForTheirTimeAndTakeEachCharacterOnce) {
    Chaos portal(world, "Abyss", 0.5f);
    TempObject object(world, {1, 0, 2}, ItemType{12}, 0.5f);
    const auto farPortal = sent(portal);
    const auto farObject = sent(object);
    EXPECT_EQ(farPortal->dungeonId, "Abyss");
    EXPECT_EQ(farObject->getTargetType(), ItemType{12});
    EXPECT_EQ(farObject->getPos(), Vector3(1, 0, 2));
    // The copy must run out together with the original, so the remaining time has to be among the
    // bytes. A portal is over as soon as its 0.5 s are used up.
    for (Entity* const entity : std::initializer_list<Entity*>{&portal, farPortal.get()}) {
        EXPECT_FALSE(entity->shouldDespawn());
        entity->update(0.5f, 0);
        EXPECT_TRUE(entity->shouldDespawn());
    }
    // An object outlasts the frame that uses up its 0.5 s and goes with the next one.
    for (Entity* const entity : std::initializer_list<Entity*>{&object, farObject.get()}) {
        entity->update(0.5f, 0);
        EXPECT_FALSE(entity->shouldDespawn()) << "its last frame";
        entity->update(0.1f, 0);
        EXPECT_TRUE(entity->shouldDespawn());
    }
    EXPECT_FALSE(TempObject(world, {}, ItemType{12}, -1).shouldDespawn()) << "before its first frame";

    EXPECT_TRUE(portal.Enter(7));
    EXPECT_FALSE(portal.Enter(7));
    EXPECT_TRUE(portal.Enter(8));
    // Client 7 has already used the portal, yet the object accepts it: each keeps its own list.
    EXPECT_TRUE(object.Enter(7));
    EXPECT_FALSE(object.Enter(7));
}

TEST_F(FieldMarks, ADropBoxHurtsAtEachIntervalOfItsOwnTime) {
    struct View : IDropBoxProxy {
        void Damage() override { ++hits; }
        int hits = 0;
    };
    const auto view = std::make_shared<View>();
    DropBox box(view, world, 3);
    constexpr int64_t start = 100 * DateTimeOffset::ticksPerSecond;
    box.update(0.1f, start);
    // Without a table of rules there is no interval, so even a long wait hurts nobody.
    box.update(0.1f, 2 * start);
    EXPECT_EQ(view->hits, 0) << "no rules";

    auto& rules = registry.addTable<ShowDownSingleTable>();
    // An interval of 0 turns the damage off instead of hurting in each frame.
    rules.StormDamageInterval = 0;
    box.update(0.1f, 2 * start);
    EXPECT_EQ(view->hits, 0);

    rules.StormDamageInterval = 2;
    DropBox fresh(view, world, 3);
    // The first update starts the count. With an interval of 2 the hits fall at 2.1 and 6.5 s; the
    // latter lies beyond both 4 and 6 but counts once. The frame lengths add up to just 0.6 s, so
    // they cannot be what is measured.
    for (const auto& [seconds, hits] : {std::pair{0.0, 0}, {1.9, 0}, {2.1, 1}, {3.9, 1}, {6.5, 2}, {7, 2}}) {
        fresh.update(0.1f, start + static_cast<int64_t>(seconds * DateTimeOffset::ticksPerSecond));
        EXPECT_EQ(view->hits, hits) << seconds;
    }
    // Sync fills an entity that already exists, here one made without a view or a radius.
    DropBox copy(world);
    EXPECT_TRUE(Entity::Sync(copy, Entity::Write(fresh)));
    EXPECT_EQ(copy.radius(), 3);
}

} // namespace
} // namespace game
