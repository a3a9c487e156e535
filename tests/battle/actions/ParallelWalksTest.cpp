/*
 * Six battles run at once on threads of their own, three for each of two seeds, over one shared
 * field. Each gives twenty wolves random orders for 200 frames and records where they stand and
 * how they are turned. Equal seeds must give equal records to the last bit, so state shared
 * between battles, or a result that hangs on timing, would show up as a difference.
 */
#include <gtest/gtest.h>

#include <bit>
#include <future>

#include "battle/commands/PlayerCmds.h"
#include "battle/world/NavPath.h"
#include "tests/support/SampleData.h"
#include "tests/support/battle/DrawnField.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

// Where twenty wolves are in each frame, while they get random orders.
std::vector<uint32_t> roam(const FieldData& field, int32_t seed) {
    TestBattle battle(field, seed);
    // The orders draw from the world's own generator. A draw more or less inside an update
    // therefore shifts every later order too, which makes a small divergence grow.
    MersenneTwister& random = battle.world.getRandom();
    // The braces fix the order of the draws, x before z, which plain function arguments would not.
    // A place inside a wall is replaced by the nearest one that can be walked on.
    const auto place = [&] {
        return battle.world.getNearestMovablePosFromImmovable(
            {random.Next(0.0f, 12.0f), 0, random.Next(0.0f, 5.0f)});
    };
    std::vector<Monster*> wolves;
    for (int32_t i = 0; i < 20; ++i) {
        wolves.push_back(&battle.add(Uid::AI, "Wolf"));
        wolves.back()->setPos(place());
        wolves.back()->SetMoveSpeed(2.5f);
    }
    std::vector<uint32_t> places;
    for (int32_t frame = 0; frame < 200; ++frame) {
        Monster& wolf = *wolves[random.Next(20)];
        // Drawn in every frame, even when the order turns out to be a direction and has no use for
        // it.
        const Vector3 to = place();
        switch (random.Next(4)) {
            case 0:
                // From -1, which is no direction, to 15.
                wolf.setMoveDir(static_cast<int8_t>(random.Next(17) - 1));
                break;
            case 1:
                wolf.retreat(to);
                break;
            case 2:
                wolf.warpTo(MonsterWarpType::Dash, to, 0, 0.3f, 0);
                break;
            default:
                const auto walk = std::make_shared<MoveToTargetCmd>();
                walk->target = SkillTarget(to);
                walk->path = std::make_shared<NavPath>(NavPath::buildPath(battle.world, wolf.getPos(), to));
                walk->monsterUid = wolf.getUid();
                wolf.addCmd(walk);
        }
        battle.world.update(1 / 30.0f, frame);
        for (const Monster* unit : wolves) {
            // Bits are compared and not floats, so the smallest rounding difference counts. Each
            // run yields 200 * 20 * 3 = 12000 numbers.
            for (const float value : {unit->getPos().x, unit->getPos().z, unit->getRot()}) {
                places.push_back(std::bit_cast<uint32_t>(value));
            }
        }
    }
    return places;
}

TEST(ParallelWalks, AreTheSameForTheSameSeed) {
    const SampleData data;
    const DrawnField field({"000000000000", //
                            "0xxxx0xxxxx0", //
                            "000000000000", //
                            "0xx00000xxx0", //
                            "000000000000"});
    std::vector<std::future<std::vector<uint32_t>>> battles;
    for (int32_t i = 0; i < 6; ++i) {
        // i / 3 gives the seeds 0, 0, 0, 1, 1, 1. The field goes by reference and must outlive the
        // threads, which it does because every result is fetched below.
        battles.push_back(std::async(std::launch::async, roam, std::cref(field.data), i / 3));
    }
    std::vector<std::vector<uint32_t>> places;
    for (auto& battle : battles) places.push_back(battle.get());
    // Each run is held against the first of its seed, such as 5 against 3.
    for (std::size_t i = 0; i < places.size(); ++i) EXPECT_TRUE(places[i] == places[i / 3 * 3]) << i;
    // Without this, a roam that ignored its seed would pass.
    EXPECT_FALSE(places[0] == places[3]);
}

} // namespace
} // namespace game
