/*
 * Checks that a news row carries its arguments, the current time and an id of its own.
 */
#include "records/guild/GuildNewsSchema.h"

#include <gtest/gtest.h>

#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(GuildNewsSchema, IsCreatedNowWithAnIdOfItsOwn) {
    const TestClock clock(TimeUtil::FromUSec(1'700'000'000));
    const auto news = GuildNewsSchema::create(70, GuildNewsType::RaidSuccess, 5, 1, 2, "Mira");
    // Both rows are made at the same fixed time, so the id cannot rest on the time alone.
    EXPECT_NE(news->Id, GuildNewsSchema::create(70, GuildNewsType::Join, 5, 0, 0, "")->Id);
    EXPECT_EQ(news->guildId, 70);
    EXPECT_EQ(news->idArg, 5);
    EXPECT_EQ(news->narg0, 1);
    EXPECT_EQ(news->narg1, 2);
    EXPECT_EQ(news->time, 1'700'000'000);
}

} // namespace
} // namespace game
