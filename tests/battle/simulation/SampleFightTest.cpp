#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/entities/Entity.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "records/team/TeamGenerator.h"
#include "state/TeamInfo.h"
#include "state/TeamRows.h"
#include "tests/support/SampleData.h"
#include "tools/Battle/Fight.h"

namespace game {
namespace {

struct Played {
    std::vector<std::string> lines;
    std::vector<uint8_t> world; // all that was left in it, as bytes
};

Played play(int32_t seed) {
    auto initial = TeamGenerator::generateInitialTeam(1, "Hero", RaceType("DarkWizard"), 5);
    TeamRows rows;
    rows.team = initial.team;
    TeamInfo team(std::move(rows));
    team.skillInfo = initial.skillInfo;

    Played played;
    Fight fight(*Data::FieldTable()->Get("WolfMeadow"), team, seed,
                [&](const std::string& line) { played.lines.push_back(line); });
    fight.run(120);
    for (Entity& entity : fight.world().getEntities()) {
        const auto bytes = Entity::Write(entity);
        played.world.insert(played.world.end(), bytes.begin(), bytes.end());
    }
    return played;
}

// Skills, walks, projectiles, states, deaths and drops together.
TEST(SampleFight, IsTheSameForTheSameSeed) {
    const SampleData data;
    const Played first = play(3), again = play(3), other = play(4);
    EXPECT_THAT(first.lines, testing::Contains(testing::HasSubstr("dies")));
    EXPECT_THAT(first.lines, testing::Contains(testing::HasSubstr("+ 1 WolfPelt")));
    EXPECT_EQ(first.lines, again.lines);
    EXPECT_EQ(first.world, again.world);
    EXPECT_NE(first.lines, other.lines);
}

} // namespace
} // namespace game
