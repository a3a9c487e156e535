/*
 * Plays the same battle several times at once, on threads of their own, and compares what its
 * entities write in each frame, byte by byte. A wanderer draws its places from its world's
 * generator, and the battles share nothing but the field, so equal seeds must give equal bytes
 * whatever the other threads do.
 */
#include <gtest/gtest.h>

#include <thread>

#include "battle/entities/Entity.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/NavPath.h"
#include "tests/support/battle/DrawnField.h"

namespace game {
namespace {

// Walks from one random place to another.
struct Wanderer : Entity {
    Wanderer(BattleWorld& world, uint64_t uid) : Entity(world), uid(uid) { setPos(place()); }
    EntityType entityType() const override { return EntityType::Flag; }
    uint64_t getUid() const override { return uid; }
    void update(float deltaTime, int64_t) override {
        if (path.isArrived(idx)) {
            path.build(world, getPos(), place());
            idx = 0;
        }
        setPos(path.move(5 * deltaTime, getPos(), idx, world));
    }
    Vector3 place() {
        MersenneTwister& random = world.getRandom();
        return world.getNearestMovablePosFromImmovable(
            {random.Next(0.0f, 12.0f), 0, random.Next(0.0f, 5.0f)});
    }

    const uint64_t uid;
    NavPath path;
    int32_t idx = 0;
};

std::vector<uint8_t> play(const FieldData& field, int32_t seed) {
    BattleWorld world(field, seed);
    for (uint64_t uid = 1; uid <= 20; ++uid) world.addEntity(std::make_shared<Wanderer>(world, uid));
    std::vector<uint8_t> bytes;
    for (int32_t frame = 0; frame < 100; ++frame) {
        // Frames 0, 10 and so on to 90 block x 0 to 9 of row 2, also for paths that were built
        // before.
        if (frame % 10 == 0) world.addStaticCollider({frame / 10, 2});
        world.update(0.1f, frame);
        for (Entity& entity : world.getEntities()) {
            const std::vector<uint8_t> written = Entity::Write(entity);
            bytes.insert(bytes.end(), written.begin(), written.end());
        }
    }
    return bytes;
}

TEST(ParallelWalks, OfOneFieldAndSeedAreTheSameToTheLastByte) {
    const DrawnField field({"000000000000", //
                            "0xxxx0xxxxx0", //
                            "000000000000", //
                            "0xx00000xxx0", //
                            "000000000000"});
    std::vector<std::vector<uint8_t>> battles(6);
    {
        // The threads are joined where this block ends, so all battles are complete before they
        // are compared.
        std::vector<std::jthread> threads;
        for (std::size_t i = 0; i < battles.size(); ++i) {
            // i is copied, since the loop goes on changing it. i / 3 gives the seeds 0, 0, 0, 1,
            // 1, 1.
            threads.emplace_back([&, i] { battles[i] = play(field.data, static_cast<int32_t>(i / 3)); });
        }
    }
    for (std::size_t i = 0; i < battles.size(); ++i) EXPECT_TRUE(battles[i] == battles[i / 3 * 3]) << i;
    EXPECT_FALSE(battles[0] == battles[3]) << "another seed";
}

} // namespace
} // namespace game
