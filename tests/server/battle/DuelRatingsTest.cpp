// What duels in the arena make of the ratings there.
#include <memory>
#include <vector>

#include "battle/monsters/Monster.h"
#include "core/time/TimeUtil.h"
#include "messages/arena/Arena.h"
#include "messages/base/ServerError.h"
#include "messages/battle/EnterBattle.h"
#include "messages/login/Teams.h"
#include "messages/travel/Warps.h"
#include "server/subjects/contests/ArenaHistory.h"
#include "server/subjects/contests/MatchRooms.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "tests/server/battle/TwoFighters.h"
#include "tests/support/Heard.h"
#include "tests/support/steps/BuyOne.h"

namespace game {
namespace {

using namespace NetMsg;

// Plays duels between anna and bert and checks what each way of ending one does to their ratings.
// The heroes reach DuelRing by lead, by the queue or by goTo with pushWaiting, and ask for
// EnterBattleState once they are there. A test then lets the course end by itself, or has loseTo
// end it at once, and reads the outcome with ratingOf. Both helpers work on the state of the
// running server, so a hero carries his rating from one duel to the next within a test.
class DuelRatings : public TwoFighters {
protected:
    // Ratings belong to a game week. A hero without an arena record has the default, which is why
    // 1000 can be expected of somebody who has not finished a duel.
    static int32_t ratingOf(const TestHero& hero) {
        const auto& arena = hero.theirs().arena;
        return arena.present() ? arena->GetRating(TimeUtil::getGameWeek()) : ArenaTeamSchema::DefaultRating;
    }
    // Both must be waiting in the same room before either enters, hence the separate loops. The
    // trip to the village at the end frees them for the next call.
    static void loseTo(TestHero& winner, TestHero& loser, uint64_t itsRoom) {
        for (TestHero* const each : {&winner, &loser}) {
            each->there().goTo("DuelRing", {}, itsRoom);
            each->there().pushWaiting();
        }
        for (TestHero* const each : {&winner, &loser}) each->ask(EnterBattleState());
        // Names the winner's side outright, so no blow is needed and the result does not depend on
        // the fighters' strength.
        course(winner).end(course(winner).sideOf(winner.team->Id()));
        for (TestHero* const each : {&winner, &loser}) each->travel("Village");
    }
};

TEST_F(DuelRatings, WhoLoadsSlowlyHasNotLost) {
    lead("DuelRing");
    anna.ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    TestHero::wait(15);
    // Fifteen seconds pass with only anna there, and the area must still not be prepared. It has
    // three seconds to follow once bert has entered.
    EXPECT_TRUE(prepared.all.empty()) << "Bert is still on his way";
    bert.ask(EnterBattleState());
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 3));
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    EXPECT_TRUE(fights(anna, 10));
    EXPECT_FALSE(course(anna).isOver());
    EXPECT_EQ(ratingOf(bert), 1000);
}

// Nobody chooses his opponents by turning back on the way to a duel.
TEST_F(DuelRatings, WhoTurnsBackHasLost) {
    for (TestHero* const each : {&anna, &bert}) each->ask(ArenaQueue_Enqueue());
    ASSERT_TRUE(TestHero::play([&] { return bert.there().fieldId == "DuelRing"; }, 5));
    // Sent in place of EnterBattleState: bert has been brought to the ring but never enters the
    // battle.
    bert.ask(WarpToField());
    anna.ask(EnterBattleState());
    TestHero::wait(2);
    ready(anna);
    EXPECT_TRUE(TestHero::play([&] { return course(anna).isOver(); }, 20));
    // Twelve points pass from the loser to the winner: 1000 + 12 and 1000 - 12.
    EXPECT_EQ(ratingOf(anna), 1012);
    EXPECT_EQ(ratingOf(bert), 988);
}

// More defeats by the same player count for nothing, or whoever has the most accounts would be the first of
// each week.
TEST_F(DuelRatings, FriendsLoseFiveDuelsADayToEachOther) {
    // Lies outside room to room + 6, which the counted duels below use.
    const uint64_t match = room + 10; // they have practised first
    auto& its = matchRooms.of(game.server).all[match].info;
    its.contentType = ContentType::Battle_Arena;
    its.members.edit().push_back(std::make_shared<MatchRooms::UserInfo>());
    its.members[0]->teamId = anna.team->Id();
    for (int i = 0; i < 5; ++i) loseTo(anna, bert, match);
    // Listens only from here on, so nothing bert was told during practice is counted.
    const Heard<ServerError> told(bert.client);
    std::vector<int32_t> ratings;
    for (uint64_t i = 0; i < 7; ++i) {
        loseTo(anna, bert, room + i);
        ratings.push_back(ratingOf(anna));
        // With this history emptied after each duel, the limit of five has to hold without it.
        for (const TestHero* const each : {&anna, &bert})
            arenaHistory.of(each->there()).duels = {}; // it keeps the last thirty, with whomever
    }
    // Index 4 is the fifth duel, which still raises the rating in spite of the practice. Indices 5
    // and 6 change nothing, and bert is told so once for each.
    EXPECT_LT(ratings[3], ratings[4]);
    EXPECT_EQ(ratings[4], ratings[6]);
    ASSERT_EQ(told.all.size(), 2u);
    EXPECT_EQ(told.all[0].msg, "reward.spent");
}

// Somebody waits in the arena whenever he comes.
TEST_F(DuelRatings, NobodyKeepsAnotherFromTheDuelsThatCount) {
    // Uses up the five duels that count between these two before both join the queue.
    for (uint64_t i = 0; i < 5; ++i) loseTo(anna, bert, room + i);
    for (TestHero* const each : {&anna, &bert}) each->ask(ArenaQueue_Enqueue());
    ASSERT_TRUE(TestHero::play([&] { return anna.there().fieldId == "DuelRing"; }, 15));
    EXPECT_NE(anna.there().room, bert.there().room) << "each has a rival whom the server leads";
}

// Nobody saves his rating by running about until time is up.
TEST_F(DuelRatings, ADuelEndsForWhoHasMoreHealthLeft) {
    lead("DuelRing");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    TestHero::wait(2);
    for (const TestHero* const each : {&anna, &bert}) ready(*each);
    ASSERT_TRUE(fights(anna, 10));
    // Nobody strikes in this test, so this alone makes the difference in health: anna is unhurt
    // and bert has half.
    bert.there().unit()->setCurHp(bert.there().unit()->getMaxHp() / 2);
    EXPECT_TRUE(TestHero::play([&] { return course(anna).isOver(); }, 65));
    EXPECT_EQ(ratingOf(anna), 1012);
    EXPECT_EQ(ratingOf(bert), 988);
}

// Whoever leaves a duel has lost it, also the one against somebody whom the server leads.
TEST_F(DuelRatings, FlightIsDefeat) {
    lead("DuelRing");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    const Heard<AreaPreparedNotify> prepared(anna.client);
    ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 3));
    ready(anna);
    bert.ask(WarpToField());
    EXPECT_TRUE(TestHero::play([&] { return course(anna).isOver(); }, 20));
    EXPECT_EQ(ratingOf(anna), 1012);
    EXPECT_EQ(ratingOf(bert), 988);
    anna.travel("Village");

    // Anna goes to a fresh room alone, so her rival there is the server's.
    anna.there().goTo("DuelRing", {}, room + 1);
    anna.there().pushWaiting();
    anna.ask(EnterBattleState());
    TestHero::wait(2);
    ready(anna);
    ASSERT_TRUE(fights(anna, 10));
    anna.ask(WarpToField());
    TestHero::wait(0.2f);
    // The 12 points won from bert are lost again: 1012 - 12.
    EXPECT_EQ(ratingOf(anna), 1000);
}

// Nobody saves his rating by another class, which takes him out of the duel.
TEST_F(DuelRatings, ANewClassIsDefeat) {
    lead("DuelRing");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    bert.theirs().cashInfo.Add(Platform::Free, 100);
    // The purchase itself must succeed in the middle of the duel; the price is paid from the 100
    // added above.
    EXPECT_EQ(bert.ask(buyOne("NewClass", "DarkWizard")).result, BuyItemResultType::Ok);
    TestHero::wait(2);
    ready(anna);
    EXPECT_TRUE(TestHero::play([&] { return course(anna).isOver(); }, 20));
    EXPECT_EQ(ratingOf(anna), 1012);
    EXPECT_EQ(ratingOf(bert), 988);
}

TEST_F(DuelRatings, WhoIsDeletedInADuelHasNoRank) {
    lead("DuelRing");
    for (TestHero* const each : {&anna, &bert}) each->ask(EnterBattleState());
    DeleteTeam request;
    request.teamId = bert.team->Id();
    bert.ask(request);
    TestHero::wait(2);
    ready(anna);
    EXPECT_TRUE(TestHero::play([&] { return course(anna).isOver(); }, 20));
    const WeeklyRanking& ranking = arenaRanking.of(game.server);
    EXPECT_EQ(WeeklyRanking::placeOf(ranking.ranks, anna.team->Id()), 1u);
    // Place 0 means not ranked, while the first place is 1. The id comes from the request, which
    // outlives the deleted team.
    EXPECT_EQ(WeeklyRanking::placeOf(ranking.ranks, request.teamId), 0u);
}

} // namespace
} // namespace game
