/*
 * Checks the numbers that a guild keeps: activity that fades by the day, funds in four currencies,
 * and the scores of a battle season. GetActivePoint writes the faded value and its day back to the
 * guild, so the order of the calls matters in the first test.
 */
#include "records/guild/GuildSchema.h"

#include <gtest/gtest.h>

#include "data/parameters/GameParameters.h"
#include "data/rewards/RewardType.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(GuildSchema, ActivityFadesFromOneCallToTheNext) {
    TestRegistry registry;
    registry.addTable<GameParameters>().guildParameters.activepoint_decreaserate = 0.1f;
    GuildSchema guild;
    guild.activePoint = 100;
    guild.activePointDay = 20;

    EXPECT_EQ(guild.GetActivePoint(20), 100);
    // A day before the stored one takes nothing away.
    EXPECT_EQ(guild.GetActivePoint(19), 100);
    // Three days take 3 * 0.1 of the 100.
    EXPECT_EQ(guild.GetActivePoint(23), 70);
    // The day was stored along with the 70, so asking again on it takes nothing more.
    EXPECT_EQ(guild.GetActivePoint(23), 70);
    // Two days on from 70: 70 * (1 - 0.2) = 56.
    EXPECT_EQ(guild.GetActivePoint(25), 56);
    // Eleven days would take 110 percent, so the result stops at 0.
    EXPECT_EQ(guild.GetActivePoint(36), 0);
    EXPECT_EQ(guild.activePointDay, 36);
}

TEST(GuildSchema, HasFundsInFourCurrencies) {
    GuildSchema guild;
    int64_t amount = 100;
    for (const RewardType type :
         {RewardType::Gold, RewardType::Crystal, RewardType::Topaz, RewardType::SkyLight}) {
        // The currencies get different amounts, 101 to 104, so that two mixed up fields would
        // show.
        guild.SetPoint(type, ++amount);
        EXPECT_EQ(guild.GetPoint(type), amount);
        EXPECT_TRUE(guild.HasPoint(type, amount));
        EXPECT_FALSE(guild.HasPoint(type, amount + 1));
        EXPECT_FALSE(guild.HasPoint(type, -1));
    }
    EXPECT_TRUE(guild.HasGold(101) && guild.HasCrystal(102) && guild.HasTopaz(103) && guild.hasSkylight(104));
    EXPECT_FALSE(guild.HasGold(102) || guild.HasCrystal(103) || guild.HasTopaz(104) ||
                 guild.hasSkylight(105));

    // Mileage is not among the funds, so the 9 is not kept.
    guild.SetPoint(RewardType::Mileage, 9);
    EXPECT_TRUE(guild.HasPoint(RewardType::Mileage, 0));
    EXPECT_FALSE(guild.HasPoint(RewardType::Mileage, 1));
}

TEST(GuildSchema, ForgetsTheGuildBattlesOfOtherSeasons) {
    GuildSchema guild;
    guild.SetGuildPvPScores(4, 35, 3, 2, 1);
    int32_t point = 0, win = 0, lose = 0, draw = 0;
    const auto scoresIn = [&](int32_t season) {
        // On the second call the variables still hold the scores of season 4, so the zeros have to
        // come from the getter.
        guild.GetGuildPvPScores(season, point, win, lose, draw);
        return std::array{point, win, lose, draw};
    };
    EXPECT_EQ(scoresIn(4), (std::array{35, 3, 2, 1}));
    EXPECT_EQ(scoresIn(5), (std::array{0, 0, 0, 0}));
}

} // namespace
} // namespace game
