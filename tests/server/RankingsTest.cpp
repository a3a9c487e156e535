#include <gtest/gtest.h>

#include "messages/character/Profile.h"
#include "messages/datastore/Reports.h"
#include "messages/moba/Rankings.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

using namespace NetMsg;

TEST(Rankings, HaveEachCharacterOnce) {
    TestEngine engine;
    TestGame game;
    TestPlayer other(game, "Anna", "DarkWizard", 3), player(game, "Hunter", "Crusader", 7);
    Rank_GetInfo ask;
    const auto reply = player.ask(ask);
    EXPECT_EQ(reply.myRanking, 1u);
    EXPECT_EQ(static_cast<int32_t>(reply.myRankPoint), 7);
    ASSERT_EQ(reply.topRanks.size(), 2u);
    EXPECT_EQ(reply.topRanks->at(1)->teamId, other.team->Id());
    ask.rankType = RankType::Arena;
    EXPECT_EQ(player.ask(ask).myRanking, 0u) << "he has not fought";
    ask.rankType = RankType{99};
    EXPECT_NE(player.refused(ask), "");
}

} // namespace
} // namespace game
