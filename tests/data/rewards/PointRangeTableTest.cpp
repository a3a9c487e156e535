/*
 * Checks the lowest and highest amounts that a table holds for each reward type, in all and for a
 * day. Rows are read from CSV text, then asked for single limits, for a pair of them, or whether a
 * value fits. The cases centre on limits that a row leaves out.
 */
#include "data/rewards/PointRangeTable.h"

#include <gmock/gmock.h>

#include "tests/support/data/TableLines.h"

namespace game {
namespace {

using Kind = PointRangeData::Kind;

TEST(PointRangeTable, BoundsAmountsInAllAndForADay) {
    PointRangeTable table;
    const PointRangeData& gold = addLine(table, "Gold,0,9000,5,500");
    EXPECT_EQ(gold.GetTotalMin(), 0);
    EXPECT_EQ(table.GetTotalMax(RewardType::Gold), 9000);
    EXPECT_EQ(table.GetDailyMin(RewardType::Gold), 5);
    EXPECT_EQ(table.GetDailyMax(RewardType::Gold), 500);

    // Both ends belong to a range: 5 and 500 pass for a day, 4 and 501 do not, yet all four fit
    // the total of 0 to 9000.
    const std::tuple<int64_t, bool, bool> cases[] = {
        {-1, false, false}, {0, true, false},   {4, true, false},    {5, true, true},
        {500, true, true},  {501, true, false}, {9000, true, false}, {9001, false, false}};
    for (const auto& [value, total, daily] : cases) {
        EXPECT_EQ(table.IsValidTotalValue(RewardType::Gold, value), total) << value;
        EXPECT_EQ(table.IsValidDailyValue(RewardType::Gold, value), daily) << value;
    }
}

TEST(PointRangeTable, LimitsThatAreNotThereBoundNothing) {
    PointRangeTable table;
    addLine(table, "Crystal,0,100");
    addLine(table, "Topaz,10");
    // The 7s show that a failed TryGetValue sets both outputs to 0 instead of leaving them alone.
    int64_t min = 7;
    int64_t max = 7;
    for (const auto& [type, daily] : {std::pair(RewardType::Mileage, false), {RewardType::Crystal, true}}) {
        EXPECT_FALSE(table.TryGetValue(type, daily, min, max));
        EXPECT_EQ(min, 0);
        EXPECT_EQ(max, 0);
        EXPECT_TRUE(table.IsValidValue(type, INT64_MIN, daily));
    }
    // A missing maximum reads as -1, so it must not be compared with an amount as if it were a
    // limit.
    EXPECT_EQ(table.GetTotalMax(RewardType::Mileage), -1);
    EXPECT_EQ(table.GetDailyMax(RewardType::Crystal), -1);
    EXPECT_FALSE(table.IsValidTotalValue(RewardType::Crystal, 101));
    EXPECT_FALSE(table.IsValidTotalValue(RewardType::Topaz, 9));
    EXPECT_TRUE(table.IsValidTotalValue(RewardType::Topaz, INT64_MAX));
}

TEST(PointRangeData, ItsLimitsEndAtAnEmptyCellOrMinusOne) {
    // The first -1 or empty cell ends the limits, so the 20 behind it is dropped and not written
    // back.
    for (const char* const text : {"gold,10,-1,20", "gold,10,,20"}) {
        CSVLine line(text);
        PointRangeData row;
        EXPECT_TRUE(row.Set(line.reader));
        EXPECT_EQ(csvOf(row), "Gold,10") << text;
    }
    CSVLine line(",10,20");
    EXPECT_FALSE(PointRangeData().Set(line.reader));
}

} // namespace
} // namespace game
