/*
 * Runs a wolf with a Fighter for a brain through a small drawn field, without a server. The tests
 * set the brain's home or its sight and place the wolf. Then they either let the world run in
 * steps of a thirtieth of a second and look where the wolf has got to, or ask the brain at once
 * what it would do.
 */
#include "server/battle/Fighter.h"

#include <gtest/gtest.h>

#include "battle/world/ClientMonsterList.h"
#include "data/characters/ChrTable.h"
#include "tests/support/SampleData.h"
#include "tests/support/battle/DrawnField.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

// A wolf before a thick wall.
class FighterTest : public testing::Test {
protected:
    const SampleData data;
    // Cells 0 to 15 are open and 16 to 23 are wall, in all three rows, so there is no way around
    // it.
    const std::string row = std::string(16, '0') + std::string(8, '1');
    const DrawnField field{{row, row, row}};
    TestBattle battle{field.data};
    Monster& wolf = battle.add(Uid::AI, "Wolf");

    FighterTest() { battle.world.setMonsterList(std::make_shared<ClientMonsterList>(battle.world)); }
};

TEST_F(FighterTest, GetsOutOfTheWallInWhichItsDashHasEnded) {
    int32_t skillRuns = 0;
    const auto brain = std::make_shared<Fighter>(wolf, skillRuns);
    brain->home = {{1.5f, 0, 1.5f}, 5}; // where it wants to be
    wolf.setBrain(brain);
    wolf.setPos({19.5f, 0, 1.5f}); // three cells deep
    // 20 seconds, for more than 15 metres, of which the first 3.5 are in the wall.
    for (int i = 0; i < 600; ++i) battle.world.update(1.0f / 30, i);
    EXPECT_LT(wolf.getPos().x, 4);
}

TEST_F(FighterTest, SeesAsFarAsItsPlaceSays) {
    int32_t skillRuns = 0;
    const auto brain = std::make_shared<Fighter>(wolf, skillRuns);
    wolf.setBrain(brain);
    wolf.setPos({1.5f, 0, 1.5f});
    Monster& hero = battle.add(Uid::PC, "Crusader", 1, 1);
    // 9 metres away, which is more than 7 and less than 12. No update runs between the two
    // questions, so the new sight alone makes the difference.
    hero.setPos({10.5f, 0, 1.5f});
    EXPECT_EQ(brain->GetDebugInfo().curNode, "Wait") << "a wolf sees 7 metres";
    brain->sight = 12;
    EXPECT_EQ(brain->GetDebugInfo().curNode, "Attack");
}

TEST_F(FighterTest, ComesAsNearAsItCanToWhatIsInAWall) {
    int32_t skillRuns = 0, walks = 0;
    const auto brain = std::make_shared<Fighter>(wolf, skillRuns);
    // Home is in cell 18, which the wolf cannot reach. Past 15 it stands in the last open cell or
    // beyond.
    brain->home = {{18.5f, 0, 1.5f}, 5};
    wolf.setBrain(brain);
    wolf.setPos({8.5f, 0, 1.5f});
    battle.world.events.onMonsterMoveStarted.add([&](Monster&) { ++walks; });
    for (int i = 0; i < 300; ++i) battle.world.update(1.0f / 30, i);
    EXPECT_GT(wolf.getPos().x, 15);
    // 300 updates run here. A wolf that set out anew in each of them, because it has not arrived,
    // would be far above this.
    EXPECT_LT(walks, 5) << "all who are there hear of each";
}

} // namespace
} // namespace game
