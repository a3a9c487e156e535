/*
 * Fills production tables in memory and checks what can be asked of the settings after
 * OnPostLoadData, and how long shields last by rank.
 */
#include "data/production/ProductionTable.h"

#include <gtest/gtest.h>

#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(ProductionTable, ChoosesSettingsAndModelsOnceTheyAreMade) {
    ProductionTable table;
    table.settings.resize(3);
    table.settings[0].type = RewardType::Topaz;
    table.settings[1].type = table.settings[2].type = RewardType::Gold;
    ProductionTable::Setting& gold = table.settings[1];
    gold.icon = "Icon/Etc/gold.png";
    gold.model1 = "Hut";
    gold.model2 = "Tower";
    gold.model3 = "Castle";
    table.OnPostLoadData(true);

    // Two settings have the type Gold, and the first of them is found.
    ASSERT_EQ(table.find(RewardType::Gold), &gold);
    EXPECT_EQ(table.find(RewardType::Crystal), nullptr);
    EXPECT_EQ(gold.icon2.path(), gold.icon);
    // The model changes at 500 and at 1000: 499 still gives Hut and 999 still gives Tower.
    for (const auto& [amount, model] :
         {std::pair(499, "Hut"), {500, "Tower"}, {999, "Tower"}, {1000, "Castle"}}) {
        EXPECT_EQ(gold.getModelType(amount), model) << amount;
    }
    // Even a filled table adds nothing to the bytes.
    EXPECT_EQ(bytesOf(table), "");
}

TEST(ProductionTable, ShieldsLastByRank) {
    ProductionTable table;
    EXPECT_EQ(table.calcPlunderShieldDuration(0), 0);
    table.plunderShieldDurationInMin = {30, 60, 120};
    EXPECT_EQ(table.calcPlunderShieldDuration(0), 1800);
    // Minutes become seconds, 30 * 60 = 1800 for rank 0. Rank 9 is past the end and takes the last
    // entry, 120 * 60 = 7200.
    EXPECT_EQ(table.calcPlunderShieldDuration(9), 7200);
}

} // namespace
} // namespace game
