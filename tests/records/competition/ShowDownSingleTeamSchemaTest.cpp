/*
 * Checks a weekly record of the seven best results, kept from high to low and added up for the
 * rating. Another week reads as empty, and adding a result in it starts the list again.
 */
#include "records/competition/ShowDownSingleTeamSchema.h"

#include <gtest/gtest.h>

namespace game {
namespace {

constexpr int32_t playedWeek = 30;

ShowDownSingleTeamSchema recordWith(std::initializer_list<int32_t> results) {
    ShowDownSingleTeamSchema record(7);
    for (const int32_t result : results) record.AddRating(playedWeek, result);
    return record;
}

TEST(ShowDownSingleTeamSchema, KeepsTheSevenBestResultsOfTheWeek) {
    auto record = recordWith({50, 30, 80});
    EXPECT_EQ(record.ratings, (std::array{80, 50, 30, 0, 0, 0, 0}));
    EXPECT_EQ(record.GetRating(playedWeek), 160);
    EXPECT_EQ(record.GetRating(playedWeek + 1), 0);

    // These make eight results, so the lowest, 10, falls out. The 55 that follows goes in between
    // 60 and 50 and pushes out 20.
    for (const int32_t result : {40, 70, 60, 20, 10}) record.AddRating(playedWeek, result);
    EXPECT_EQ(record.ratings, (std::array{80, 70, 60, 50, 40, 30, 20}));
    record.AddRating(playedWeek, 55);
    EXPECT_EQ(record.ratings, (std::array{80, 70, 60, 55, 50, 40, 30}));
}

TEST(ShowDownSingleTeamSchema, TellsWhereAResultWouldStand) {
    auto record = recordWith({50, 30, 80});
    // The position is one more than the number of results that are at least as high, so a tie
    // stands behind: 80 is second. Unused places hold 0, and so 0 points come after all seven.
    for (const auto& [points, position] :
         std::initializer_list<std::pair<int32_t, int32_t>>{{90, 1}, {80, 2}, {31, 3}, {30, 4}, {0, 8}}) {
        EXPECT_EQ(record.GetPosition(playedWeek, points), position) << points;
    }
    EXPECT_EQ(record.GetPosition(playedWeek + 1, 10), 1);
    EXPECT_EQ(record.GetPosition(playedWeek + 1, 0), 8);
}

TEST(ShowDownSingleTeamSchema, AClaimedWeekStaysClaimedUntilItIsOver) {
    auto record = recordWith({50});
    record.SetClaimed(playedWeek);
    // A result added after the claim still counts, 50 + 30 = 80, and does not open the reward
    // again.
    record.AddRating(playedWeek, 30);
    EXPECT_TRUE(record.IsClaimed(playedWeek));
    EXPECT_EQ(record.GetRating(playedWeek), 80);

    record.AddRating(playedWeek + 1, 20);
    EXPECT_FALSE(record.IsClaimed(playedWeek + 1));
    EXPECT_EQ(record.GetRating(playedWeek + 1), 20);
}

} // namespace
} // namespace game
