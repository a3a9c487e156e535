/*
 * Checks who gets which place in the rankings, what a title brings, and what the server logs about
 * reports and the console. Places by level and tower come from saved characters, so tests save the
 * accounts, or write rows past the server, before they ask with Rank_GetInfo; arena scores go into
 * arenaRanking under their week. The server keeps lists and places for a while, and notices a new
 * week or a new leader with some delay. That is why time is skipped or frames run between a change
 * and the question about it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "messages/arena/ArenaInfo.h"
#include "messages/character/Profile.h"
#include "messages/character/Rankings.h"
#include "messages/datastore/Reports.h"
#include "messages/login/Ping.h"
#include "messages/login/Teams.h"
#include "messages/tickets/SystemBuffNotify.h"
#include "messages/travel/Warps.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Database.h"
#include "server/accounts/NewCharacter.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"

namespace game {
namespace {

using namespace NetMsg;

// By level, 7 comes before 3, which makes the player first and Anna second. The deleted character
// has level 30 and would be ahead of both if he counted.
TEST(Rankings, HaveEachCharacterOnce) {
    TestEngine engine;
    TestGame game;
    TestPlayer other(game, "Anna", "DarkWizard", 3), player(game, "Hunter", "Crusader", 7);
    const auto deleted = createCharacter("Gone", RaceType("Crusader"), 30);
    deleted->team.deletedTime = 1;
    game.server.accounts.get(100)->teams.push_back(deleted);
    game.server.accounts.save();
    Rank_GetInfo ask;
    const auto reply = player.ask(ask);
    EXPECT_EQ(reply.myRanking, 1u);
    EXPECT_EQ(static_cast<int32_t>(reply.myRankPoint), 7);
    ASSERT_EQ(reply.topRanks.size(), 2u);
    EXPECT_EQ(reply.topRanks->at(1)->teamId, other.team->Id());
    // Place 0 means that the character has no place in this ranking.
    ask.rankType = RankType::Arena;
    EXPECT_EQ(player.ask(ask).myRanking, 0u) << "he has not fought";
    // A type that does not exist has to be refused with a reason, not answered with an empty list.
    ask.rankType = RankType{99};
    EXPECT_NE(player.refused(ask), "");
}

TEST(Rankings, CountNewcomersWithoutEndForNobody) {
    TestEngine engine;
    TestGame game;
    TestPlayer player(game, "Hunter", "Crusader");
    // The statement below copies from saved rows, so the player's own has to be in the table
    // first.
    game.server.accounts.save();
    // Starting from the saved row, each step takes an id one lower and keeps the level, up to 3000
    // rows in all. The first is the player's own, which OR IGNORE passes over, so 2999 are new.
    game.server.accounts.database().run(
        "WITH RECURSIVE others(id, level) AS (SELECT id, level FROM characters"
        " UNION ALL SELECT id - 1, level FROM others LIMIT 3000)"
        " INSERT OR IGNORE INTO characters(id, level) SELECT id, level FROM others");
    skipSeconds(6); // the best are listed anew
    // Counting stops at 1000, however many more are ahead of him.
    EXPECT_EQ(player.ask(Rank_GetInfo()).myRanking, 1000u);
}

// Among a million characters that takes long, and everybody waits for it.
TEST(Rankings, CountAllBeforeACharacterOnceInAMinute) {
    TestEngine engine;
    TestGame game;
    TestPlayer player(game, "Hunter", "Crusader");
    game.server.accounts.save();
    // Writes better characters into the database, past the server's memory. The ids go down from
    // the lowest one: if that is 10, three new ones get 9, 8 and 7, and the next call begins at 6,
    // so calls never collide. The starting row counts towards LIMIT, so exactly as many rows are
    // added as were asked for.
    const auto addBetter = [&](int32_t count) {
        game.server.accounts.database().run(
            "WITH RECURSIVE others(id) AS (SELECT min(id) - 1 FROM characters"
            " UNION ALL SELECT id - 1 FROM others LIMIT ?)"
            " INSERT INTO characters(id, level, tower) SELECT id, 50, 50 FROM others",
            count);
        skipSeconds(6); // the best are listed anew
    };
    addBetter(150);
    // The 150 with level 50 are before him.
    EXPECT_EQ(player.ask(Rank_GetInfo()).myRanking, 151u);
    Rank_GetInfo tower;
    tower.rankType = RankType::InfTower;
    EXPECT_EQ(player.ask(tower).myRanking, 0u) << "he has not been there";
    player.theirs().setInfTowerScore(7);
    game.server.accounts.save();
    addBetter(1);
    // By now 151 others have 50 floors against his 7. That he had no place a moment ago must not
    // be kept for the minute.
    EXPECT_EQ(player.ask(tower).myRanking, 152u) << "his first floors show at once";
    // There are 151 better ones by level too, but the place counted six seconds ago still holds.
    // After the minute below it is counted again and becomes 152.
    EXPECT_EQ(player.ask(Rank_GetInfo()).myRanking, 151u);
    skipSeconds(60);
    EXPECT_EQ(player.ask(Rank_GetInfo()).myRanking, 152u);
}

// Otherwise the others would stay behind a deleted character until the week ends.
TEST(Rankings, ForgetWhoIsGone) {
    TestEngine engine;
    TestGame game;
    TestPlayer player(game, "Hunter", "Crusader", 20), best(game, "Anna", "DarkWizard", 20);
    const int32_t week = TimeUtil::getGameWeek();
    // With 1012 against 1024 he would be second. She leaves in the same week, while the places
    // still move, and he becomes first.
    arenaRanking.of(game.server).set(week, player.team->Id(), 1012);
    arenaRanking.of(game.server).set(week, best.team->Id(), 1024);
    DeleteTeam leave;
    leave.teamId = best.team->Id();
    best.ask(leave);
    Rank_GetInfo ask;
    ask.rankType = RankType::Arena;
    EXPECT_EQ(player.ask(ask).myRanking, 1u);
}

// One character after the other would take the first prize, and go.
TEST(Rankings, KeepThePlaceOfWhoIsGoneWhileTheyBringPrizes) {
    TestEngine engine;
    TestGame game;
    TestPlayer player(game, "Hunter", "Crusader", 20), best(game, "Anna", "DarkWizard", 20);
    arenaRanking.of(game.server).set(TimeUtil::getGameWeek(), player.team->Id(), 1012);
    arenaRanking.of(game.server).set(TimeUtil::getGameWeek(), best.team->Id(), 1024);
    // The week has to end before she leaves: from then on its places are fixed and bring prizes.
    // Had she left earlier, he would have moved up as in the test above.
    skipDays(7);
    DeleteTeam leave;
    leave.teamId = best.team->Id();
    best.ask(leave);
    // He still gets the prize of the second place.
    EXPECT_EQ(player.ask(ArenaInfo_ClaimReward()).reward->points->Gold(), 1000);
}

// Who has not come since would stay the best.
TEST(Rankings, BeginTheTowerAnewEachWeek) {
    TestEngine engine;
    TestGame game;
    TestPlayer player(game, "Hunter", "Crusader"), best(game, "Anna", "DarkWizard");
    // Lets the server note the current week. If it looked for the first time after the seven days,
    // it would take the old score for one of the new week.
    TestEngine::frames(60);
    best.theirs().setInfTowerScore(7);
    // She is not playing when the week changes, so the new beginning has to reach saved characters
    // as well.
    best.there().leaveCharacter();
    game.server.accounts.save();
    skipDays(7);
    TestEngine::frames(60);
    Rank_GetInfo ask;
    ask.rankType = RankType::InfTower;
    EXPECT_EQ(player.ask(ask).topRanks.size(), 0u);
}

// A server that has never looked for a new week is in the middle of one.
TEST(Rankings, KeepTheTowerWhenAnOlderServerHasWrittenIt) {
    TestEngine engine;
    const TempFolder folder;
    {
        // This server has to be gone before its database is opened below, hence the block. Its
        // frames let it write down the week, and that note is what gets deleted.
        TestGame game(folder.path);
        const TestPlayer best(game, "Anna", "DarkWizard");
        TestEngine::frames(60);
        best.theirs().setInfTowerScore(7);
        game.server.accounts.save();
    }
    {
        Database accounts(folder.path / "accounts.db");
        accounts.run("DELETE FROM states WHERE subject = ?", "towerweek");
        accounts.commit();
    }
    // The second server finds a score but no week that belongs to it, and has to keep the score.
    TestGame game(folder.path);
    TestPlayer player(game, "Hunter", "Crusader");
    TestEngine::frames(60);
    Rank_GetInfo ask;
    ask.rankType = RankType::InfTower;
    EXPECT_EQ(player.ask(ask).topRanks.size(), 1u);
}

TEST(Titles, StrengthenWhoeverIsAheadOfOthers) {
    TestEngine engine;
    TestGame game;
    // The title goes to the character with the highest level, but only if there is somebody to be
    // ahead of. Each wait of 61 seconds gives the server time to compare levels again, and each
    // change of the title arrives as one message.
    TestHero hero(game, "Hunter", "Crusader", 7);
    const Heard<SystemBuffNotify> news(hero.client);
    const float hp = hero.unit()->getMaxHp();
    TestHero::wait(61);
    EXPECT_TRUE(news.all.empty()) << "of whom?";
    const auto other = createCharacter("Anna", RaceType("Crusader"), 3);
    game.server.accounts.get(100)->teams.push_back(other);
    TestHero::wait(61);
    ASSERT_EQ(news.all.size(), 1u);
    EXPECT_TRUE(news.all[0].add);
    EXPECT_EQ(news.all[0].stateType, MonsterStateType::TopRankLevel);
    EXPECT_GE(hero.unit()->getMaxHp(), hp + 1000);

    hero.travel("WolfMeadow");
    EXPECT_EQ(news.all.size(), 2u) << "a new field knows it";
    // Level 9 is above his 7, so he loses the title, and the extra health goes with it.
    other->team.level = 9;
    TestHero::wait(61);
    ASSERT_EQ(news.all.size(), 3u);
    EXPECT_FALSE(news.all[2].add);
    EXPECT_NEAR(hero.unit()->getMaxHp(), hp, 1);

    other->team.level = 3;
    TestHero::wait(61);
    ASSERT_EQ(news.all.size(), 4u);
    // He has asked to leave but not arrived anywhere when he loses the title again. The loss must
    // reach him even between two fields.
    hero.ask(WarpToField());
    other->team.level = 9;
    TestHero::wait(61);
    ASSERT_EQ(news.all.size(), 5u) << "also on his way to another field";
    EXPECT_FALSE(news.all[4].add);
}

// Whatever the report says: he is the one who sends it.
TEST(BadPlayers, AreReportedByThePlayer) {
    const LogCapture log;
    TestEngine engine;
    TestGame game;
    TestPlayer other(game, "Anna", "DarkWizard"), player(game, "Hunter", "Crusader");
    const auto report = [&](uint64_t badUserId, const char* desc) {
        BadUserReport report;
        // The report names Anna as its sender, yet the line looked for below has Hunter's name:
        // the server has to go by the connection that the report came from.
        report.reporterId = other.team->Id();
        report.badUserId = badUserId;
        report.desc = desc;
        NetMsgExtension::Request(report, player.client);
        // No reply tells when the report has been handled, so some frames run before the log is
        // read.
        engine.frames(10);
        return std::ranges::any_of(log.lines(), [](const std::string& line) {
            return line.find("Hunter has reported Anna: She took my herbs.") != line.npos;
        });
    };
    // Nobody can report himself, somebody unknown, or anybody without saying why.
    EXPECT_FALSE(report(player.team->Id(), "He is myself."));
    EXPECT_FALSE(report(12, "Who is this?"));
    EXPECT_FALSE(report(other.team->Id(), ""));
    EXPECT_TRUE(report(other.team->Id(), "She took my herbs."));
}

// Clients say these by themselves, and wait for no reply.
TEST(ServerLog, TellsOfTheConsoleAndWarnsOfNothingUsual) {
    const LogCapture log;
    TestEngine engine;
    TestGame game;
    const TestPlayer player(game, "Hunter", "Crusader");
    NetMsgExtension::Request(AppPauseState(), player.client);
    NetMsgExtension::Request(GMConsoleUseReport(), player.client);
    // Both messages have to reach the server before the log can show what it made of them.
    engine.frames(10);
    using testing::Contains, testing::HasSubstr, testing::Not;
    EXPECT_THAT(log.lines(), Contains(HasSubstr("Hunter has opened the console")));
    EXPECT_THAT(log.lines(), Not(Contains(HasSubstr("Nobody answers"))));
}

} // namespace
} // namespace game
