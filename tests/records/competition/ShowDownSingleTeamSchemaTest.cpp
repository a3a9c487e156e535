#include "records/competition/ShowDownSingleTeamSchema.h"

#include <gtest/gtest.h>

namespace game {
namespace {

constexpr int32_t week = 30;

ShowDownSingleTeamSchema recordWith(std::initializer_list<int32_t> results) {
    ShowDownSingleTeamSchema record(7);
    for (const int32_t result : results) record.AddRating(week, result);
    return record;
}

TEST(ShowDownSingleTeamSchema, KeepsTheSevenBestResultsOfTheWeek) {
    auto record = recordWith({50, 30, 80});
    EXPECT_EQ(record.ratings, (std::array{80, 50, 30, 0, 0, 0, 0}));
    EXPECT_EQ(record.GetRating(week), 160);
    EXPECT_EQ(record.GetRating(week + 1), 0);

    for (const int32_t result : {40, 70, 60, 20, 10}) record.AddRating(week, result);
    EXPECT_EQ(record.ratings, (std::array{80, 70, 60, 50, 40, 30, 20}));
    record.AddRating(week, 55);
    EXPECT_EQ(record.ratings, (std::array{80, 70, 60, 55, 50, 40, 30}));
}

TEST(ShowDownSingleTeamSchema, TellsWhereAResultWouldStand) {
    auto record = recordWith({50, 30, 80});
    for (const auto& [points, position] :
         std::initializer_list<std::pair<int32_t, int32_t>>{{90, 1}, {80, 2}, {31, 3}, {30, 4}, {0, 8}}) {
        EXPECT_EQ(record.GetPosition(week, points), position) << points;
    }
    EXPECT_EQ(record.GetPosition(week + 1, 10), 1);
    EXPECT_EQ(record.GetPosition(week + 1, 0), 8);
}

TEST(ShowDownSingleTeamSchema, AClaimedWeekStaysClaimedUntilItIsOver) {
    auto record = recordWith({50});
    record.SetClaimed(week);
    record.AddRating(week, 30);
    EXPECT_TRUE(record.IsClaimed(week));
    EXPECT_EQ(record.GetRating(week), 80);

    record.AddRating(week + 1, 20);
    EXPECT_FALSE(record.IsClaimed(week + 1));
    EXPECT_EQ(record.GetRating(week + 1), 20);
}

} // namespace
} // namespace game
