/*
 * Checks two guild tables whose lookups depend on how their text is loaded. The rank rewards come
 * from CSV and are searched line by line, so the order of the lines is part of the data. The
 * battle field settings come from JSON over built-in defaults and then pass through the binary
 * form.
 */
#include <gmock/gmock.h>

#include "data/guild/GuildBattleFieldTable.h"
#include "data/guild/GuildPvPRankRewardTable.h"
#include "data/loading/CsvLoader.h"
#include "data/loading/JsonLoader.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(GuildPvPRankRewardTable, RanksAreSearchedInTheOrderOfTheirLines) {
    TestRegistry registry;
    registry.add<Data::CsvLoader<GuildPvPRankRewardTable>>("GuildPvPRankRewardTable");
    registry.write("GuildPvPRankRewardTable.csv", "rank,reward\n1,r1\n10,r10\n2,r2\n");
    Data::loadTable<GuildPvPRankRewardTable>();
    const auto& table = Data::LoadedTable<GuildPvPRankRewardTable>();
    // The first line whose rank is not below the asked one wins: rank 2 meets the line of 10
    // before its own and gets r10. Rank 1000 is above all lines and gets the last, r2.
    const std::pair<uint32_t, const char*> cases[] = {{1, "r1"}, {2, "r10"}, {10, "r10"}, {1000, "r2"}};
    for (const auto& [rank, reward] : cases) EXPECT_EQ(table.getRankReward(rank)->rewardId, reward) << rank;
    EXPECT_EQ(table.getRankReward(0), nullptr);
    EXPECT_TRUE(table.CheckTableError());
    EXPECT_FALSE(GuildPvPRankRewardData().checkError());
}

TEST(GuildBattleFieldTable, TheTowersOfItsTextReplaceTheDefaults) {
    const GuildBattleFieldTable defaults;
    EXPECT_EQ(defaults.GetSkyLightTower("big")->count, 10);
    TestRegistry registry;
    auto& loader = registry.add<Data::JsonLoader<GuildBattleFieldTable>>("GuildBattleFieldTable");
    registry.write("GuildBattleFieldTable.txt", R"({"SkyLightTowerInfos": {"small": {"count": 3}}})");
    const auto loaded = loader.loadFromRawFiles();
    const auto table = roundTrip(dynamic_cast<GuildBattleFieldTable&>(*loaded));
    EXPECT_EQ(table->GetSkyLightTower("small")->count, 3);
    // The tower map is replaced as a whole and not merged, so "big" is gone, while
    // DropBoxInterval, which the JSON does not name, keeps its default.
    EXPECT_EQ(table->GetSkyLightTower("big"), nullptr);
    EXPECT_EQ(table->DropBoxInterval, 60u);
}

} // namespace
} // namespace game
