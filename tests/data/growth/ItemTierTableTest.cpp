/*
 * Feeds hand-written CSV lines to the item tier table and the identification cost table and checks
 * what their lookups answer. A tier row holds the tier, four identification rates, ten crafting
 * rates and then an open number of ability rates. Generators with known draws make it possible to
 * check both the tier that comes out and the number of draws spent on it.
 */
#include "data/growth/ItemTierTable.h"

#include <gmock/gmock.h>

#include "data/growth/IdentifyGradeCostTable.h"
#include "tests/support/Draws.h"
#include "tests/support/data/TableLines.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(ItemTierData, ItsAbilityRatesEndAtAnEmptyCellOrMinus99) {
    // The 5 behind the end mark must stay unread: an empty cell, -99 and the nearby -98.95 each
    // leave 1, 1.1 and 1.2.
    for (const char* const end : {",,5", ",-99,5", ",-98.95,5"}) {
        CSVLine line("3,0.1,0.2,0.3,0.4,1,2,3,4,5,6,7,8,9,10,1,1.1,1.2" + std::string(end));
        ItemTierData row;
        ASSERT_TRUE(row.Set(line.reader));
        EXPECT_THAT(row.abilityRates, ElementsAre(1, 1.1f, 1.2f));
    }
    ItemTierTable table;
    addLine(table, "3,0.1,0.2,0.3,0.4,1,2,3,4,5,6,7,8,9,10,1,1.1,1.2");
    EXPECT_EQ(table.GetAbilityRate(3, 1), 1.1f);
    // Index 7 lies past the three rates, so the last one answers; a negative index or an unknown
    // tier gives 0.
    EXPECT_EQ(table.GetAbilityRate(3, 7), 1.2f);
    EXPECT_EQ(table.GetAbilityRate(3, -1), 0);
    EXPECT_EQ(table.GetAbilityRate(4, 0), 0);
}

TEST(ItemTierTable, TriesTheTiersFromTheHighestDown) {
    ItemTierTable table;
    addLine(table, "1,0.2,0,0,1,1,0,0,0,0,0,0,0,0,0");
    addLine(table, "3,0.5,1,0,0,0,0,0,0,0,0,0,0,0,1");
    addLine(table, "2,0,0,0,1,0,0,0,0,0,0,0,0,0,0");
    table.OnPostLoadData(true);
    // Normal with multiple 2 raises the 0.5 of tier 3 to a certain 1. Reidentify fails on the 0 of
    // tier 3 and wins on the fourth rate of tier 2, hence two draws. With multiple 0 all three
    // tiers fail, and a hopeless try still costs its draw.
    const struct {
        IdentifyType type;
        float multiple;
        int32_t tier, draws;
    } cases[] = {{IdentifyType::Normal, 2, 3, 1},
                 {IdentifyType::Boost, 1, 3, 1},
                 {IdentifyType::Reidentify, 1, 2, 2},
                 {IdentifyType::Normal, 0, 0, 3}};
    for (const auto& [type, multiple, tier, draws] : cases) {
        MersenneTwister random = afterDraws(0);
        EXPECT_EQ(table.Identify(type, multiple, random), tier);
        EXPECT_EQ(random.Next(), afterDraws(draws).Next()) << draws << " draws";
    }
    MersenneTwister random = beforeDrawOf1();
    EXPECT_EQ(table.Identify(IdentifyType::Boost, 1, random), 3) << "what is certain happens";

    // Job levels are clamped to the ten crafting rates: -5 reads the first and 15 the last. Level
    // 8 finds zeros in all tiers and gives 0.
    for (const auto& [jobLevel, tier] : {std::pair(-5, 1), {0, 1}, {8, 0}, {9, 3}, {15, 3}}) {
        EXPECT_EQ(table.Craft(jobLevel, random, 1), tier) << jobLevel;
    }
}

TEST(IdentifyGradeCostTable, CountsTicketsByRankAndGrade) {
    IdentifyGradeCostTable table;
    addLine(table, "1,1,2,3,4,5,6,0,0,0,0,0,1");
    addLine(table, "20,11,12,13,14,15,16,1,1,2,2,3,3");
    table.OnPostLoadData(true);
    // Rank 30 is above the last row and uses that of rank 20, but rank 2 falls in the gap between
    // two rows and costs 0.
    EXPECT_EQ(table.GetIdentifyCostCount(30, GradeType::U, false), 16);
    EXPECT_EQ(table.GetIdentifyCostCount(20, GradeType::URS, true), 3);
    EXPECT_EQ(table.GetIdentifyCostCount(1, GradeType::B, false), 2);
    EXPECT_EQ(table.GetIdentifyCostCount(1, GradeType::B, true), 0);
    EXPECT_EQ(table.GetIdentifyCostCount(2, GradeType::B, false), 0);
}

} // namespace
} // namespace game
