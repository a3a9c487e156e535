/*
 * Parses two tables from short JSON texts and looks values up in them, to show that a member the
 * text lacks keeps its built-in default while a map the text holds replaces the default map whole.
 * The parsed tables then pass through roundTrip, and lookups on the copy show what survives.
 */
#include <gtest/gtest.h>

#include <limits>

#include "core/json/JsonSerialize.h"
#include "data/modes/GuildBattleFieldTable.h"
#include "data/modes/ShowDownSingleBountyTable.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(ShowDownSingleBountyTable, KeepsWhatItsTextLacks) {
    const auto table = JsonSerialize::parseJson<ShowDownSingleBountyTable>(
        R"({"rewards": [{"Rank": 1, "rewardRate": 0.5}, {"Rank": 3}], "dropBoxTimes": [5]})");
    EXPECT_EQ(table->getRewardInfo(1)->rewardRate, 0.5f);
    EXPECT_EQ(table->getRewardInfo(2), nullptr);
    EXPECT_EQ(table->getRewardInfo(3)->rewardRate, 0.1f);
    EXPECT_EQ(table->GetDropBoxTime(0), 5);
    // The text gives a single time, so -1 and 1 lie just outside the list at both ends.
    for (const int32_t none : {-1, 1}) {
        EXPECT_EQ(table->GetDropBoxTime(none), std::numeric_limits<float>::max());
    }
    EXPECT_EQ(table->startReqPrice, PriceInfo(RewardType::Crystal, 100));
    EXPECT_EQ(table->dropBoxBuffs.size(), 2);
    EXPECT_EQ(table->pickDropBoxBuff()->duration, 30);

    const auto copy = roundTrip(*table);
    EXPECT_EQ(copy->dropBoxBuffs[1].units, table->dropBoxBuffs[1].units);
    EXPECT_EQ(copy->getRewardInfo(1)->rewardRate, 0.5f);
}

TEST(GuildBattleFieldTable, ATextWithTowersReplacesAll) {
    const auto table =
        JsonSerialize::parseJson<GuildBattleFieldTable>(R"({"SkyLightTowerInfos": {"small": {"count": 3}}})");
    EXPECT_EQ(table->GetSkyLightTower("small")->count, 3);
    // A default that is gone because the text names towers of its own; the last check of this test
    // finds it in a table made without a text.
    EXPECT_EQ(table->GetSkyLightTower("big"), nullptr);
    EXPECT_EQ(roundTrip(*table)->DropBoxInterval, 60);
    EXPECT_EQ(GuildBattleFieldTable().GetSkyLightTower("big")->count, 10);
}

} // namespace
} // namespace game
