
/*
 * Checks that a character tires while he fights, recovers in peace and also by mere passing of
 * time, and earns less experience when worn out. The tests set or read the fatigue directly in the
 * hero's team on the server, and compare it with what his client is told.
 */
#include <gtest/gtest.h>

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/character/Gathering.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/Heard.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"

namespace game {
namespace {

class TirednessTest : public testing::Test {
protected:
    float& fighting() { return hero.theirs().team.battleFatigue; }

    TestEngine engine;
    TestGame game;
    TestHero hero{game, "Hunter", "Crusader"};
};

// Its client hears how fast it goes, and goes on by itself.
TEST_F(TirednessTest, ComesOfFightsAndGoesInPeace) {
    const Heard<NetMsg::FatigueNotify> news(hero.client);
    hero.travel("WolfMeadow");
    EXPECT_EQ(fighting(), 0) << "the way tires nobody";
    hero.fight(8);
    EXPECT_GT(fighting(), 0);
    EXPECT_GT(news.all.back().battleFatigueSpeed, 0);
    hero.travel("Village");
    ASSERT_TRUE(TestHero::play([&] { return fighting() == 0; }, 60));
    EXPECT_LT(news.all.back().battleFatigueSpeed, 0);
    EXPECT_EQ(news.all.back().resrcFatigue, 0);
}

TEST_F(TirednessTest, GoesWhileNobodyPlays) {
    fighting() = 4000;
    hero.wait(2);
    // Half an hour passes at once. Fatigue falls by one per second, so 4000 - 1800 = 2200, and the
    // margin covers the short waits around it.
    const TestClock later(TimeUtil::Now() + TimeUtil::SecondsToTicks(1800));
    hero.wait(1);
    EXPECT_NEAR(fighting(), 2200, 30);
}

TEST_F(TirednessTest, CostsExperience) {
    hero.travel("WolfMeadow");
    const Monster& wolf = *hero.there().battle->world().findMonster(hero.nearest("Wolf")->getUid());
    const auto gain = [&](float fatigue) {
        fighting() = fatigue;
        return hero.there().battle->rules.createReward(hero.theirs(), wolf)->exp->gainExp;
    };
    // Same wolf and same hero, so only the fatigue differs: at its maximum he gets 60 of 100
    // points.
    const int64_t rested = gain(0), wornOut = gain(Data::GameParameters()->fatigueMax);
    EXPECT_NEAR(static_cast<double>(wornOut), static_cast<double>(rested) * 0.6, 1);
}

} // namespace
} // namespace game
