/*
 * Looks up the reward for a rank in an arena and checks that rewards missing from the RewardTable
 * are reported. Ranks are limits: each entry serves the ranks up to its own, and the last one
 * serves the rest.
 */
#include "data/modes/ArenaTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/JsonLoader.h"
#include "data/rewards/RewardTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(ArenaTable, TheLastRewardServesAllRanksBehindIt) {
    TestRegistry registry;
    // Only r1 is known as a reward, so the check at the end has r3 to complain about.
    addRow(registry.addTable<RewardTable>(), "r1");
    registry.add<Data::JsonLoader<ArenaTable>>("ArenaTable");
    registry.write("ArenaTable.txt", R"({"datas": {"normal": {"arenaType": "normal", "rankRewards": [
        {"rank": 1, "reward": "r1"}, {"rank": 3, "reward": "r3"}, {"rank": 10, "reward": "r1"}]}}})");
    Data::loadTable<ArenaTable>();
    const ArenaTable& table = Data::LoadedTable<ArenaTable>();
    // Rank 2 passes the entry for 1 and takes the one for 3. The value 4'000'000'000 is beyond
    // int32_t, the type of the listed ranks, and must not turn negative when compared.
    const std::pair<uint32_t, int32_t> cases[] = {{1, 1}, {2, 3}, {3, 3}, {4, 10}, {4'000'000'000, 10}};
    for (const auto& [rank, listed] : cases) {
        EXPECT_EQ(table.getRankRewardInfo("normal", rank)->rank, listed) << rank;
    }
    EXPECT_EQ(table.getRankRewardInfo("normal", 0), nullptr);
    EXPECT_EQ(table.getRankRewardInfo("team", 1), nullptr);
    EXPECT_EQ(roundTrip(*table.findArenaData("normal"))->rankRewards[1].reward, "r3");

    const LogCapture log;
    // True means that an error was found.
    EXPECT_TRUE(table.CheckTableError());
    EXPECT_THAT(log.lines(), ElementsAre(HasSubstr("ArenaType:normal Rank:3 Reward:r3")));
}

} // namespace
} // namespace game
