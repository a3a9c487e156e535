// Matches for gold: who pays, who wins it, and when it comes back.
#include <gmock/gmock.h>

#include <filesystem>

#include "battle/monsters/Monster.h"
#include "messages/battle/Areas.h"
#include "messages/battle/EnterBattle.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/travel/Warps.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/running/WakeUp.h"
#include "server/subjects/contests/MatchRooms.h"
#include "server/subjects/social/Mailbox.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/battle/StrikeDead.h"
#include "tests/support/steps/OpenMatch.h"

namespace game {
namespace {

using namespace NetMsg::Competition;

// Has each player stake his gold, and the match begin. Nobody has entered it yet.
void startForAPot(TestHero& host, const std::vector<TestHero*>& guests) {
    host.ask(openMatch(ContentType::Battle_ShowDownSingleBounty, "BountyField"));
    MatchRooms::Room& pot = *matchRooms.of(host.there().server).of(host.team->Id());
    CompetitionJoin joining;
    CompetitionStart start;
    joining.roomId = start.roomId = pot.info.roomId;
    for (TestHero* const each : guests) {
        each->ask(joining);
        pot.find(each->team->Id())->state = WaitingState::Ready;
    }
    NetMsgExtension::Request(start, host.client);
    TestHero::wait(0.3f);
}

class PotTest : public testing::Test {
protected:
    PotTest() {
        for (TestHero* const each : {&ann, &bob, &cid}) each->theirs().team.gold = 500;
        startForAPot(ann, {&bob, &cid});
    }
    void fight() { // Bob gives up
        const Heard<NetMsg::AreaPreparedNotify> prepared(ann.client);
        for (TestHero* const each : {&ann, &bob}) {
            if (!each->there().battle) each->ask(NetMsg::EnterBattleState());
        }
        bob.ask(NetMsg::WarpToField());
        EXPECT_TRUE(engine.until([&] { return !prepared.all.empty(); }, 60));
        NetMsgExtension::Request(NetMsg::StartArea(), ann.client);
        EXPECT_TRUE(engine.until([&] { return ann.there().battle->course->isOver(); }, 60));
    }

    // The gold in his last letter.
    int64_t mailedTo(const TestHero& hero) const {
        const auto& mails = mailboxes.of(game.server, hero.team->Id()).mails;
        const auto reward = mails->empty() ? nullptr : mails->back()->ParseReward(*hero.team);
        return reward && reward->points.present() ? reward->points->Get(RewardType::Gold) : 0;
    }

    const TestEngine engine;
    TestGame game;
    TestHero ann{game, "Ann", "Crusader", 9}, bob{game, "Bob", "Crusader", 9},
        cid{game, "Cid", "Crusader", 9};
};

// Players who have fought come before one who has never arrived. His prize comes by mail.
TEST_F(PotTest, HasTheLastPrizeForWhoLosesHisLineOnTheWay) {
    ann.ask(NetMsg::EnterBattleState());
    cid.there().leaveCharacter();
    fight();
    EXPECT_EQ(ann.theirs().team.gold, 1050);
    EXPECT_EQ(bob.theirs().team.gold, 300);
    EXPECT_EQ(mailedTo(cid), 150);
}

// All players lose their lines. The last of them has never been there, and is not the winner for that.
TEST_F(PotTest, HasTheFirstPrizeForWhoWaitedThereUntilAllLinesWereLost) {
    ann.ask(NetMsg::EnterBattleState());
    for (TestHero* const each : {&cid, &ann, &bob}) {
        each->there().leaveCharacter();
        TestHero::wait(0.5f);
    }
    EXPECT_EQ(mailedTo(ann), 1050);
    EXPECT_EQ(mailedTo(bob), 300);
    EXPECT_EQ(mailedTo(cid), 150);
}

// Else he would only see that he has less gold than before.
TEST_F(PotTest, SendsALetterToWhoLosesHisLineInTheFight) {
    const Heard<NetMsg::AreaPreparedNotify> prepared(ann.client);
    for (TestHero* const each : {&ann, &bob, &cid}) each->ask(NetMsg::EnterBattleState());
    EXPECT_TRUE(engine.until([&] { return !prepared.all.empty(); }, 60));
    for (TestHero* const each : {&ann, &bob, &cid})
        NetMsgExtension::Request(NetMsg::StartArea(), each->client);
    const Course& course = *ann.there().battle->course;
    ASSERT_TRUE(engine.until([&] { return course.isFighting(); }, 60));
    bob.client.Disconnect(DisconnectType::Graceful);
    ASSERT_TRUE(engine.soon([&] { return !game.server.findPlayer(bob.team->Id()); }));
    EXPECT_EQ(mailedTo(bob), 150);
}

// Staying on the way until the others have fought earns no better prize.
TEST_F(PotTest, HasTheLastPrizeForWhoNeverComes) {
    const Heard<NetMsg::AreaPreparedNotify> prepared(ann.client);
    for (TestHero* const each : {&ann, &bob}) each->ask(NetMsg::EnterBattleState());
    EXPECT_TRUE(engine.until([&] { return !prepared.all.empty(); }, 60));
    for (TestHero* const each : {&ann, &bob}) NetMsgExtension::Request(NetMsg::StartArea(), each->client);
    const Course& course = *ann.there().battle->course;
    ASSERT_TRUE(engine.until([&] { return course.isFighting(); }, 60));
    strikeDead(*bob.there().unit(), *ann.there().unit());
    EXPECT_TRUE(engine.until([&] { return course.isOver(); }, 10));
    EXPECT_EQ(ann.theirs().team.gold, 1050);
    EXPECT_EQ(bob.theirs().team.gold, 300);
    EXPECT_EQ(cid.there().fieldId, "Village") << "he would fight for another pot";
}

// Two friends would fight it out before he is there, and share his stake.
TEST_F(PotTest, WaitsForWhoLoadsForAMinute) {
    for (TestHero* const each : {&ann, &bob}) each->ask(NetMsg::EnterBattleState());
    const Course& course = *ann.there().battle->course;
    EXPECT_FALSE(engine.until([&] { return course.hasBegun(); }, 50));
    cid.ask(NetMsg::EnterBattleState());
    EXPECT_TRUE(engine.until([&] { return course.hasBegun(); }, 5));
}

// Whoever is not there when the match begins keeps his stake.
TEST_F(PotTest, IsWithoutWhomHadNoLineWhenItBegan) {
    cid.there().leaveCharacter();
    fight();
    EXPECT_EQ(ann.theirs().team.gold + bob.theirs().team.gold, 900);
    cid.select(cid.team->Id());
    EXPECT_EQ(cid.theirs().team.gold, 500);
}

// A player who has spent his stake is not ready any more. All others would wait, and nobody would see for
// whom.
TEST(Stakes, AreThereAsLongAsHeIsReady) {
    const TestEngine engine;
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 9), bob(game, "Bob", "Crusader", 9);
    for (TestHero* const each : {&ann, &bob}) each->theirs().team.gold = 500;
    ann.ask(openMatch(ContentType::Battle_ShowDownSingleBounty, "BountyField"));
    CompetitionJoin joining;
    CompetitionStart start;
    CompetitionChangeUserInfo ready;
    joining.roomId = start.roomId = ready.roomId = matchRooms.of(game.server).of(ann.team->Id())->info.roomId;
    bob.ask(joining);
    const auto member = matchRooms.of(game.server).find(joining.roomId)->find(bob.team->Id());
    ready.userInfo = std::make_shared<UserInfo>(*member);
    ready.userInfo->state = WaitingState::Ready;
    const auto tell = [](const TestHero& who, const auto& message) {
        NetMsgExtension::Request(message, who.client);
        TestHero::wait(0.3f);
    };
    tell(bob, ready);
    EXPECT_EQ(member->state, WaitingState::Ready);
    bob.theirs().team.gold = 0;
    tell(ann, start);
    EXPECT_EQ(member->state, WaitingState::Wait);
    tell(bob, ready);
    EXPECT_EQ(member->state, WaitingState::Wait);
}

// Players may turn back, or be sent away, before they have fought.
TEST(Stakes, ComeBackBeforeTheNextMatch) {
    const TestEngine engine;
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 9), bob(game, "Bob", "Crusader", 9);
    for (TestHero* const each : {&ann, &bob}) each->theirs().team.gold = 500;
    for (int i = 0; i < 2; ++i) {
        startForAPot(ann, {&bob});
        for (TestHero* const each : {&ann, &bob}) {
            EXPECT_EQ(each->theirs().team.gold, 0);
            each->ask(NetMsg::WarpToField());
            each->ask(NetMsg::EnterBattleState());
        }
    }
}

// Alone a player would fight a rival of the server for his own gold, and lose a part of it when he wins.
TEST(Stakes, ComeBackToWhomTheOthersLeaveAlone) {
    const TestEngine engine;
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 9), bob(game, "Bob", "Crusader", 9);
    for (TestHero* const each : {&ann, &bob}) each->theirs().team.gold = 500;
    startForAPot(ann, {&bob});
    bob.ask(NetMsg::WarpToField());
    ann.ask(NetMsg::EnterBattleState());
    ann.there().battle->course->end(ann.there().battle->course->sideOf(ann.team->Id()));
    for (TestHero* const each : {&ann, &bob}) {
        each->travel("Village");
        EXPECT_EQ(each->theirs().team.gold, 500);
    }
}

// Nobody can win a match that the server has not finished.
TEST(Stakes, ComeBackWhenTheServerEndsDuringAMatch) {
    const TestEngine engine;
    const TempFolder running, killed;
    {
        TestGame game(running.path);
        TestHero ann(game, "Ann", "Crusader", 9, 1), bob(game, "Bob", "Crusader", 9, 2);
        for (TestHero* const each : {&ann, &bob}) each->theirs().team.gold = 500;
        startForAPot(ann, {&bob});
        ann.ask(NetMsg::EnterBattleState());
        EXPECT_EQ(ann.theirs().team.gold + bob.theirs().team.gold, 0);
        game.server.accounts.save();
        std::filesystem::copy(running.path, killed.path, std::filesystem::copy_options::recursive);
    }
    for (const TempFolder* const folder : {&running, &killed}) {
        TestGame game(folder->path);
        TestHero ann(game, "Ann", "Crusader", 9, 1), bob(game, "Bob", "Crusader", 9, 2);
        EXPECT_EQ(ann.theirs().team.gold, 500);
        EXPECT_EQ(bob.theirs().team.gold, 500);
        ann.select(ann.team->Id());
        EXPECT_EQ(ann.theirs().team.gold, 500) << "once";
    }
}

// Else the one whose line is ended last would have won.
TEST(Stakes, ComeBackWhenTheMachineSleepsDuringAMatch) {
    const TestEngine engine;
    const LogCapture log;
    TestGame game;
    {
        TestHero ann(game, "Ann", "Crusader", 9, 1), bob(game, "Bob", "Crusader", 9, 2);
        for (TestHero* const each : {&ann, &bob}) each->theirs().team.gold = 500;
        startForAPot(ann, {&bob});
        for (TestHero* const each : {&ann, &bob}) each->ask(NetMsg::EnterBattleState());
        wakeUp(game.server, 60);
    }
    const TestHero ann(game, "Ann", "Crusader", 9, 1), bob(game, "Bob", "Crusader", 9, 2);
    for (const TestHero* const each : {&ann, &bob}) EXPECT_EQ(each->theirs().team.gold, 500);
    // Operators whom he asks see both.
    for (const char* const line :
         {"Bob no longer has 500 Gold, by CompetitionStart", "Bob now has 500 Gold, by SelectTeam"})
        EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr(line)).Times(1));
}

// Whoever goes before the others come, and pays for the next match, would have no place in either. One who
// never comes does not hold up what he has won.
TEST(Stakes, AreNotPaidTwiceAtOnce) {
    const TestEngine engine;
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 9), bob(game, "Bob", "Crusader", 9);
    for (TestHero* const each : {&ann, &bob}) each->theirs().team.gold = 1000;
    startForAPot(ann, {&bob});
    ann.ask(NetMsg::EnterBattleState());
    ann.travel("Village");
    const auto next = openMatch(ContentType::Battle_ShowDownSingleBounty, "BountyField");
    EXPECT_EQ(ann.refused(next), "match.lastpot");
    TestHero::wait(61);
    EXPECT_TRUE(bob.there().inOpenField());
    const auto& mails = mailboxes.of(game.server, ann.team->Id()).mails;
    const auto prize = mails->empty() ? nullptr : mails->back()->ParseReward(*ann.team);
    ASSERT_TRUE(prize && prize->points.present());
    EXPECT_EQ(prize->points->Get(RewardType::Gold), 700);
    EXPECT_EQ(ann.refused(next), "");
}

// Players who wait outside until it is won would begin another match, with the stakes of all in its pot.
TEST(Stakes, AreWonOnce) {
    const TestEngine engine;
    TestGame game;
    TestHero ann(game, "Ann", "Crusader", 9), bob(game, "Bob", "Crusader", 9),
        cid(game, "Cid", "Crusader", 9);
    for (TestHero* const each : {&ann, &bob, &cid}) each->theirs().team.gold = 500;
    startForAPot(ann, {&bob, &cid});
    ann.ask(NetMsg::EnterBattleState());
    ann.there().battle->course->end(ann.there().battle->course->sideOf(ann.team->Id()));
    TestHero::wait(0.3f);
    EXPECT_EQ(ann.theirs().team.gold, 1050) << "the first prize of it";
    for (const TestHero* const each : {&bob, &cid}) {
        EXPECT_TRUE(each->there().inOpenField());
        EXPECT_EQ(each->theirs().team.gold, 0);
    }
}

} // namespace
} // namespace game
