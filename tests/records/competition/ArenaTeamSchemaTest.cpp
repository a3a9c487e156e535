/*
 * Checks an arena record that holds the results of a single week. Methods take the week asked for,
 * and one that differs from the stored week reads as a fresh start with rating 1000. Setting a
 * rating or a claim moves the record to the new week, and so does asking IsClaimed, while
 * GetRating leaves it alone.
 */
#include "records/competition/ArenaTeamSchema.h"

#include <gtest/gtest.h>

namespace game {
namespace {

constexpr int32_t week = 30;

std::array<int32_t, 4> stateIn(ArenaTeamSchema& record, int32_t week) {
    std::array<int32_t, 4> state{};
    record.GetState(week, state[0], state[1], state[2], state[3]);
    return state;
}

TEST(ArenaTeamSchema, CountsTheMatchesOfOneWeek) {
    ArenaTeamSchema record(7);
    EXPECT_EQ(record.GetRating(week), 1000);
    for (const int32_t rating : {1010, 1020, 1030}) record.SetRating(week, rating, true);
    record.SetRating(week, 1015, false);
    // After the rating come wins, losses and the present run of wins. The loss ends a run of
    // three, and the next win starts it again at 1.
    EXPECT_EQ(stateIn(record, week), (std::array{1015, 3, 1, 0}));
    record.SetRating(week, 1040, true);
    EXPECT_EQ(stateIn(record, week), (std::array{1040, 4, 1, 1}));

    EXPECT_EQ(record.GetRating(week + 1), 1000);
    EXPECT_EQ(record.GetRating(week), 1040) << "asking does not end the week";
    record.SetRating(week + 1, 990, false);
    EXPECT_EQ(stateIn(record, week + 1), (std::array{990, 0, 1, 0}));
    EXPECT_EQ(stateIn(record, week + 2), (std::array{1000, 0, 0, 0}));
}

TEST(ArenaTeamSchema, RemembersThatTheRewardOfItsWeekWasClaimed) {
    ArenaTeamSchema record(7);
    record.SetRating(week, 1040, true);
    EXPECT_FALSE(record.IsClaimed(week));
    record.SetClaimed(week);
    EXPECT_EQ(record.GetRating(week), 1040);
    record.SetRating(week, 1050, true);
    EXPECT_TRUE(record.IsClaimed(week));
    EXPECT_EQ(record.GetWeek(), week);

    // Played on a copy, because the IsClaimed call for the next week further down resets the
    // record, as its rating of 1000 shows.
    ArenaTeamSchema played = record;
    played.SetRating(week + 1, 1010, true);
    EXPECT_FALSE(played.IsClaimed(week + 1));
    EXPECT_EQ(played.GetRating(week + 1), 1010);

    EXPECT_FALSE(record.IsClaimed(week + 1));
    EXPECT_EQ(record.rating, 1000);
    record.SetClaimed(week + 2);
    EXPECT_TRUE(record.IsClaimed(week + 2));
}

} // namespace
} // namespace game
