/*
 * Checks how rank, rating and number of players turn into rewards, tiers and drop box settings.
 * Tables made in the code start from built-in defaults, and the tests overwrite just the entries
 * they need. Rewards are looked up in the registry's ItemTable, so item names and rows have to be
 * there first; one item is left without a row to show what becomes of a reward that cannot be
 * found.
 */
#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/loading/JsonLoader.h"
#include "data/modes/ShowDownSingleBattleRewardTable.h"
#include "data/modes/ShowDownSingleTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr ItemType A{1}, B{2}, C{3}, D{4}, E{5}, F{6};

TEST(ShowDownSingleTable, RewardsTheRankAndTheTiersThatWereReached) {
    TestRegistry registry;
    loadItemTypes("A,1\nB,2\nC,3\nD,4\nE,5\nF,6");
    auto& items = registry.addTable<ItemTable>();
    for (const ItemType item : {A, B, C, D, F}) addRow(items, item);
    ShowDownSingleTable table;
    table.rankRewards = {{1, A}, {3, B}, {10, C}};
    // An entry holds for the ranks up to its own number: 2 is past 1 and takes the entry of 3, and
    // 4 takes that of 10. Rank 0 and ranks past the last entry get nothing.
    const std::pair<int32_t, ItemType> cases[] = {{0, ItemType::None}, {1, A}, {2, B}, {3, B}, {4, C},
                                                  {11, ItemType::None}};
    for (const auto& [rank, item] : cases) EXPECT_EQ(table.GetByRank(rank), item) << rank;
    for (std::size_t i = 0; const ItemType item : {D, E, F}) table.tiers[i++].rewardItemType = item;
    EXPECT_THAT(table.GetRankingRewards(2, 300), ElementsAre(B, D, F)); // there is no E

    // Now E stands both in the entry for rank 3 and in the second tier, and each place has to be
    // reported.
    table.rankRewards[1].rewardItemType = E;
    const LogCapture log;
    table.OnPostLoadData(true);
    EXPECT_TRUE(table.CheckTableError());
    EXPECT_THAT(log.lines(), ElementsAre(HasSubstr("ranking:3 RewardItemType:E"),
                                         HasSubstr("limitRating:200 RewardItemType:E")));
}

TEST(ShowDownSingleTable, ATierBeginsAtItsRating) {
    ShowDownSingleTable table;
    // Below the first tier's 100 the flag decides: 99 gives no tier when unranked is allowed, and
    // the first tier when it is not.
    const struct {
        int32_t rating;
        bool allowUnranked;
        int32_t tier; // -1 for none
    } cases[] = {{99, true, -1}, {99, false, 0}, {100, true, 0},
                 {250, true, 1}, {300, true, 2}, {900, false, 2}};
    for (const auto& c : cases) {
        const auto [type, tier] = table.GetTier(c.rating, c.allowUnranked);
        EXPECT_EQ(tier, c.tier < 0 ? nullptr : &table.tiers[c.tier]) << c.rating;
        EXPECT_EQ(type, c.tier < 0 ? RankTierType::Unranked : RankTierType::Bronze) << c.rating;
    }
    // Without tiers there is no first one to fall back to, even when unranked is not allowed.
    table.tiers.clear();
    EXPECT_EQ(table.GetTier(100, false).first, RankTierType::Unranked);
}

TEST(ShowDownSingleTable, WhatItsTextLacksHasADefault) {
    TestRegistry registry;
    auto& loader = registry.add<Data::JsonLoader<ShowDownSingleTable>>("ShowDownSingleTable");
    registry.write(
        "ShowDownSingleTable.txt",
        R"({"PlayerCount": 12, "StormRadius": 50, "dropBoxBuffs": [{"stateType": "DropBoxMoveSpeed",
                       "units": [{"abilityType": "MoveSpeed", "amount": {"type": "RATE", "val": 0.5}}]}]})");
    const auto loaded = loader.loadFromRawFiles();
    const auto table = roundTrip(dynamic_cast<ShowDownSingleTable&>(*loaded));
    EXPECT_EQ(table->PlayerCount, 12);
    EXPECT_EQ(table->StormRadius, 50);
    EXPECT_EQ(table->GetDropBoxTime(2), 90);
    EXPECT_EQ(table->pickDropBoxBuff()->units[0].amount, Amount::Rate(0.5f));
}

TEST(ShowDownSingleBattleRewardTable, PaysByRankAndNumberOfPlayers) {
    ShowDownSingleBattleRewardTable table;
    auto& first = addRow(table, 1);
    first.topaz = 100;
    first.gold = 3;
    first.rate = 0.2f;
    addRow(table, 10).rate = 0.5f;
    const auto rewards = [&](int32_t position, int32_t members) {
        // They start at -1 so that a 0 proves the method wrote it.
        int32_t topaz = -1, gold = -1, skylight = -1;
        table.GetBattleRewards(position, members, topaz, gold, skylight);
        return std::vector{topaz, gold, skylight};
    };
    // The row of the rank gives the amounts and the row of the number of players gives the rate:
    // 100 * 0.5 = 50, and 3 * 0.5 = 1.5 becomes 2. With one player the rate is 0.2, and 0.6 gold
    // becomes 1. If either row is missing, nothing is paid.
    EXPECT_THAT(rewards(1, 10), ElementsAre(50, 2, 0));
    EXPECT_THAT(rewards(1, 1), ElementsAre(20, 1, 0));
    EXPECT_THAT(rewards(2, 10), ElementsAre(0, 0, 0));
    EXPECT_THAT(rewards(1, 7), ElementsAre(0, 0, 0));
}

} // namespace
} // namespace game
