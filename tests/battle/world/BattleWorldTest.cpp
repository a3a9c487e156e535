/*
 * Checks how a world adds, updates, replaces and removes its entities, including while a frame is
 * running. A test entity writes each call it gets into one shared string, so the expected strings
 * show both who was called and in which order. Tests drop the notes of the setup, run a frame and
 * compare what it wrote. An update leaves the entity's number before and after its action, so
 * whatever happens during the action stands between the two. Others take part through event
 * handlers, views, error callbacks and a monster list, some of which throw on purpose.
 */
#include "battle/world/BattleWorld.h"

#include <gtest/gtest.h>

#include "battle/entities/Entity.h"
#include "battle/world/RectBoundCollider.h"
#include "core/definitions/Global.h"
#include "data/field/FieldData.h"
#include "data/field/points/NpcPointData.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

// An entity that notes what the world does with it, and does in its update what a test wants.
class Thing : public Entity {
public:
    Thing(BattleWorld& world, uint64_t uid, std::string& notes) : Entity(world), uid(uid), notes(notes) {}
    ~Thing() override { note("deleted"); }

    EntityType entityType() const override { return EntityType::Storm; }
    uint64_t getUid() const override { return uid; }
    std::shared_ptr<const IDynamicCollider> collider() const override { return wall; }
    void onAddedToWorld() override { note("added"); }
    void onBattleStart() override { note("start"); }
    void onAreaStart() override { note("area"); }
    void update(float, int64_t) override {
        note("");
        // If the action throws, the second note is missing. A failed update therefore reads "1 "
        // instead of "1 1 ".
        if (act) act();
        note("");
    }
    // The base class has reasons of its own to let an entity go, such as too many errors, so they
    // have to count besides the flag.
    bool shouldDespawn() const override { return despawns || Entity::shouldDespawn(); }
    void onRemovedFromWorld() override {
        note("removed");
        Entity::onRemovedFromWorld();
    }
    void note(std::string_view what) { notes += std::to_string(uid) + std::string(what) + ' '; }

    const uint64_t uid;
    // Owned by the test, since it has to outlive the entity, whose destructor still writes to it.
    std::string& notes;
    std::function<void()> act;
    bool despawns = false;
    std::shared_ptr<RectBoundCollider> wall;
};

class BattleWorldTest : public testing::Test {
protected:
    std::shared_ptr<Thing> add(uint64_t uid) {
        auto thing = std::make_shared<Thing>(world, uid, notes);
        world.addEntity(thing);
        return thing;
    }
    // What was noted since the last call.
    std::string taken() { return std::exchange(notes, {}); }
    std::string frame() {
        // Drops what the setup wrote, so that the result holds the notes of this frame alone.
        taken();
        world.update(0.1f, 0);
        return taken();
    }

    // Must stay above the world: members are destroyed in reverse order, and the entities that go
    // with the world note their deletion here.
    std::string notes;
    const FieldData field;
    BattleWorld world{field, 5};
};

TEST_F(BattleWorldTest, EntitiesMayJoinAndLeaveDuringAFrame) {
    add(10);
    const auto middle = add(20);
    add(30);
    add(40);
    // Entities are updated in the order of their uids. While 20 is running, 25 joins ahead of that
    // point and still gets its update in this frame, while 15 joins behind it and waits for the
    // next. 30 leaves before its turn and gets none.
    middle->act = [&] {
        add(15);
        add(25);
        world.removeEntity(30);
        // Keeps the second frame from doing it all again. It has to be the last statement, since
        // the assignment destroys the lambda that is running.
        middle->act = nullptr;
    };
    EXPECT_EQ(frame(), "10 10 20 15added 15start 25added 25start 30removed 20 25 25 40 40 ");
    // The world keeps a removed entity until the next frame begins, which is why 30 is deleted
    // before 10 is updated.
    EXPECT_EQ(frame(), "30deleted 10 10 15 15 20 20 25 25 40 40 ");
}

TEST_F(BattleWorldTest, AnEntityThatLeavesInItsOwnUpdateLivesUntilThatEnds) {
    for (const uint64_t uid : {1, 2, 3}) add(uid);
    Thing& leaving = static_cast<Thing&>(*world.findEntity(2));
    // Nobody but the world owns this entity, so its update can finish after the removal just
    // because the world holds on to it. It also asks to despawn, and that must not remove it a
    // second time.
    leaving.act = [&] { world.removeEntity(2); };
    leaving.despawns = true;
    EXPECT_EQ(frame(), "1 1 2 2removed 2 3 3 ") << "and leaves once";
    EXPECT_EQ(frame(), "2deleted 1 1 3 3 ");
}

TEST_F(BattleWorldTest, TheOneThatDespawnsLeavesAndNoOther) {
    for (const uint64_t uid : {1, 2, 3}) add(uid);
    Thing& leaving = static_cast<Thing&>(*world.findEntity(2));
    leaving.despawns = true;
    // An entity with a lower uid joins while 2 is running and shifts those behind it by one place.
    // Were the leaving one found by its old position, 1 would go instead of 2. What remains is 0,
    // 1 and 3.
    leaving.act = [&] { add(0); };
    EXPECT_EQ(frame(), "1 1 2 0added 0start 2 2removed 3 3 ");
    EXPECT_EQ(world.getEntityCount(), 3);
    EXPECT_EQ(world.findEntity(2), nullptr);
}

TEST_F(BattleWorldTest, AllHearOfARemovalWhoeverOfThemFails) {
    struct View : IEntityProxy {
        explicit View(std::string& notes) : notes(notes) {}
        void onEntityRemoved() override {
            notes += "view ";
            throw std::runtime_error("view");
        }
        std::string& notes;
    };
    struct Errors : IWorldEventCallback {
        explicit Errors(std::string& notes) : notes(notes) {}
        void onError(Entity&, const std::exception& e, std::string_view msg) override {
            notes += std::string(msg) + ':' + e.what() + ' ';
        }
        std::string& notes;
    };
    // Of the two handlers the first throws, so the note of the second proves that it is called all
    // the same.
    world.events.onEntityRemoved.add([](Entity&) { throw std::runtime_error("event"); });
    world.events.onEntityRemoved.add([&](Entity&) { notes += "event "; });
    world.events.addEventCallback(std::make_shared<Errors>(notes));
    const auto addWithWall = [&](uint64_t uid) {
        auto thing = std::make_shared<Thing>(world, uid, notes);
        thing->setProxy(std::make_shared<View>(notes));
        thing->wall = std::make_shared<RectBoundCollider>(GridPos{1, 1}, GridPos{0, 0}, true);
        world.addEntity(thing);
        EXPECT_FALSE(world.isMovable(1, 1));
        taken();
        return thing;
    };

    LogCapture log;
    const auto first = addWithWall(1);
    EXPECT_EQ(world.removeEntity(1), first);
    // A removal tells the event handlers first, then the view, then the entity itself. Called
    // directly, it writes the two errors to the log and doesn't pass them to the error callback.
    EXPECT_EQ(taken(), "event view 1removed ");
    EXPECT_EQ(log.lines().size(), 2u);
    EXPECT_TRUE(world.isMovable(1, 1));
    EXPECT_TRUE(first->IsRemovedFromWorld());
    EXPECT_EQ(first->getProxy<IEntityProxy>(), nullptr);

    addWithWall(2)->despawns = true;
    // When the frame removes the entity, the same two errors reach the callback instead, each
    // under the name of the step it happened in.
    EXPECT_EQ(frame(), "2 2 shouldDespawn:event event view shouldDespawn:view 2removed ");
    EXPECT_TRUE(world.isMovable(1, 1));
    EXPECT_EQ(world.getEntityCount(), 0);
}

TEST_F(BattleWorldTest, WhoHearsOfARemovalMayAskForIt) {
    std::shared_ptr<Thing> next;
    world.events.onEntityRemoved.add([&](Entity& entity) {
        if (entity.getUid() == 1) {
            // By now the entity can no longer be found, so asking again does nothing, and the
            // entity hears of its removal once.
            world.removeEntity(1);
        } else if (!next) {
            // Puts a new entity under the uid that is being freed. The rest of the removal has to
            // go on with the old object and must not look the uid up again, or it would remove the
            // newcomer.
            next = add(2);
        }
    });
    const auto one = add(1), two = add(2);
    taken();
    EXPECT_EQ(world.removeEntity(1), one);
    EXPECT_EQ(taken(), "1removed ");
    EXPECT_EQ(world.removeEntity(2), two);
    EXPECT_EQ(taken(), "2added 2start 2removed ");
    EXPECT_EQ(world.findEntity(2), next.get()) << "the one in its place stays";
}

TEST_F(BattleWorldTest, AFailingEntityIsReportedAndTheFrameGoesOn) {
    struct Charge : IWorldEventCallback {
        void onError(Entity& entity, const std::exception&, std::string_view msg) override {
            // The world only reports the error. Counting it is up to the callback, and the
            // entity's despawn check reads the count.
            if (msg == "entity.update") ++entity.errorCount;
        }
    };
    world.events.addEventCallback(std::make_shared<Charge>());
    add(1)->act = [] { throw std::runtime_error("broken"); };
    add(2);
    EXPECT_EQ(frame(), "1 2 2 ");
    // With the frame above this makes one error more than allowed. A frame whose update throws
    // doesn't remove the entity, so it is still there to be found below and goes after its first
    // update that succeeds.
    for (int32_t i = 0; i < Global::MaxEntityErrorCount; ++i) frame();
    static_cast<Thing*>(world.findEntity(1))->act = nullptr;
    EXPECT_EQ(frame(), "1 1 1removed 2 2 ") << "more errors than it may have";
}

TEST_F(BattleWorldTest, AnEntityTakesThePlaceOfItsNamesake) {
    std::string told;
    // The handler throws after it has noted its arguments, and the entity is added nevertheless. A
    // given position is already set when the handler is called, and without one the last value is
    // False.
    world.events.onEntityAdded.add(
        [&](Entity& entity, float delay, bool spawned, const SpawnData*, const Maybe<Vec3>& pos) {
            told += format("{0} {1} {2} {3};", entity.getPos(), delay, spawned, pos.present());
            throw std::runtime_error("ignored");
        });
    LogCapture log;
    const auto old = add(1);
    taken();
    const auto next = std::make_shared<Thing>(world, 1, notes);
    world.addEntity(next, 2, true, nullptr, Vec3{1, 2, 3});
    // The old entity leaves completely before the new one joins.
    EXPECT_EQ(taken(), "1removed 1added 1start ");
    EXPECT_EQ(told, "(0.0, 0.0, 0.0) 0 False False;(1.0, 2.0, 3.0) 2 True True;");
    EXPECT_EQ(world.findEntity(1), next.get());
    EXPECT_TRUE(old->IsRemovedFromWorld());
}

TEST_F(BattleWorldTest, TheMonsterListMayTakeOverTheFrame) {
    struct Host : IMonsterListHandler {
        bool update(float deltaTime, int64_t now, PerfCounter&, BattleWorld& world) override {
            seen = {deltaTime, now};
            // The host picks who is updated and in which order. The despawn check is part of
            // updateEntity, so it happens here too.
            for (const uint64_t uid : order) world.updateEntity(*world.findEntity(uid), deltaTime, now);
            return takesOver;
        }
        std::pair<float, int64_t> seen;
        std::vector<uint64_t> order;
        bool takesOver = true;
    };
    const auto host = std::make_shared<Host>();
    world.setMonsterList(host);
    add(1)->despawns = true;
    // The host takes over and updates nobody, so the entity that wants to despawn isn't even
    // asked.
    EXPECT_EQ(frame(), "");
    EXPECT_EQ(host->seen, std::pair(0.1f, int64_t{0}));
    add(2);
    host->order = {2, 1};
    EXPECT_EQ(frame(), "2 2 1 1 1removed ");
    host->order = {};
    host->takesOver = false;
    // Handing the frame back brings the usual loop. The removed entity is deleted at the start of
    // the frame in either case.
    EXPECT_EQ(frame(), "1deleted 2 2 ");
}

TEST(BattleWorld, BeginsWithTheNpcsOfItsField) {
    FieldData field;
    const auto point = std::make_shared<NpcPointData>();
    point->id = "smith";
    point->pos = {3, 0, 4};
    field.setNpcs({point});
    const BattleWorld world(field, 1);
    const Entity* const npc = world.findEntity(point->uid());
    ASSERT_NE(npc, nullptr);
    EXPECT_EQ(npc->getPos(), Vector3(3, 0, 4));
    EXPECT_EQ(world.findNpcData(point->uid()), point.get());
    // The entity exists, but it is no monster, so a search for monsters passes it by.
    EXPECT_EQ(world.findMonster(point->uid()), nullptr);
    EXPECT_EQ(world.findNpcData(7), nullptr);
}

} // namespace
} // namespace game
