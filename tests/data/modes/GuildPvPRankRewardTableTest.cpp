/*
 * Checks the reward lookup by rank when the lines of the table are not sorted.
 */
#include "data/modes/GuildPvPRankRewardTable.h"

#include <gtest/gtest.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(GuildPvPRankRewardTable, RanksAreSearchedInTheOrderOfTheirLines) {
    TestRegistry registry;
    registry.add<Data::CsvLoader<GuildPvPRankRewardTable>>("GuildPvPRankRewardTable");
    registry.write("GuildPvPRankRewardTable.csv", "rank,reward\n1,r1\n10,r10\n2,r2\n");
    Data::loadTable<GuildPvPRankRewardTable>();
    const auto& table = Data::LoadedTable<GuildPvPRankRewardTable>();
    // The first line whose rank is not below the given one is taken: 2 finds 10 before it gets to
    // its own line. Beyond all ranks, 1000 gets the last line, r2, not the highest rank.
    const std::pair<uint32_t, const char*> cases[] = {{1, "r1"}, {2, "r10"}, {10, "r10"}, {1000, "r2"}};
    for (const auto& [rank, reward] : cases) EXPECT_EQ(table.getRankReward(rank)->rewardId, reward) << rank;
    // Rank 0 lies below all listed ranks but gets nothing.
    EXPECT_EQ(table.getRankReward(0), nullptr);
    EXPECT_TRUE(table.CheckTableError());
    EXPECT_FALSE(GuildPvPRankRewardData().checkError());
}

} // namespace
} // namespace game
