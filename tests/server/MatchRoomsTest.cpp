// Who may do what in the rooms of matches, and when they end.
#include "server/subjects/contests/MatchRooms.h"

#include <gtest/gtest.h>

#include "battle/monsters/Monster.h"
#include "messages/base/ServerError.h"
#include "messages/battle/EnterBattle.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/guilds/Guilds.h"
#include "tests/support/Heard.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/steps/FoundGuild.h"
#include "tests/support/steps/OpenMatch.h"

namespace game {
namespace {

using namespace NetMsg::Competition;

// Two heroes on one server, each with a client of their own. In these tests Mira opens the rooms,
// and the others join or are invited. Requests go through the clients, while the results are often
// read directly from the server's rooms.
class MatchRoomsTest : public testing::Test {
protected:
    // Empty when the server agrees.
    template <class Message>
    std::string refusal(TestHero& who, const Message& request) {
        // Listens before the request goes out, so that no answer is missed. Any ServerError to
        // this client counts, whatever has caused it.
        const Heard<NetMsg::ServerError> errors(who.client);
        NetMsgExtension::Request(request, who.client);
        // Agreement shows only by silence, so each accepted request costs the full 0.3 s. That
        // time also counts for whatever the server is waiting for.
        engine.until([&] { return !errors.all.empty(); }, 0.3f);
        return errors.all.empty() ? "" : errors.all[0].msg.get();
    }
    uint64_t open(TestHero& who) {
        who.ask(openMatch());
        // The match has to be one that the server accepts, as the room is used without a check.
        return rooms().of(who.team->Id())->info.roomId;
    }
    static CompetitionJoin into(uint64_t id) {
        CompetitionJoin request;
        request.roomId = id;
        return request;
    }
    // A request to change that member, by whom it concerns or by somebody else.
    static CompetitionChangeUserInfo change(const MatchRooms::Room& room, uint64_t teamId, UserType type,
                                            WaitingState state = WaitingState::Wait) {
        // Nothing is checked here, so a test can also ask for a side that does not exist, such as
        // UserType{7}.
        CompetitionChangeUserInfo request;
        request.roomId = room.info.roomId;
        request.userInfo = std::make_shared<UserInfo>();
        request.userInfo->teamId = teamId;
        request.userInfo->type = type;
        request.userInfo->state = state;
        return request;
    }
    MatchRooms& rooms() { return matchRooms.of(game.server); }

    TestEngine engine;
    TestGame game;
    TestHero mira{game, "Mira", "DarkWizard"}, roland{game, "Roland", "Crusader"};
};

TEST_F(MatchRoomsTest, AreOpenedByTheRules) {
    // The copies are made while the match is still valid, and each is then spoiled in its own way,
    // so that a refusal points to one rule.
    auto longTitle = openMatch(), noTitle = longTitle, highTitle = longTitle, guilds = longTitle;
    longTitle.title = std::string(31, 'a');
    noTitle.title = "  ";
    highTitle.title = "a\n\n\nb";
    guilds.contentType = ContentType::Battle_GlobalMoba;
    guilds.fieldId = "HighTowers";
    auto endless = openMatch(ContentType::Battle_Moba, "TwinTowers"), cheap = endless;
    auto secret = openMatch();
    secret.password = std::string(31, '1');
    endless.time = 1'000'000'000;
    // Only the sudden death below zero is meant to be refused here: other tests in this file open
    // matches with the same time of 5.
    cheap.time = 5;
    cheap.isScore = true;
    cheap.scoreSuddenDeath = -1;
    const std::pair<CompetitionCreate, const char*> wishes[] = {
        {openMatch(ContentType::Battle_Arena, "Village"), "field.notfound"},
        {openMatch(ContentType::Battle_Arena, "TwinTowers"), "field.notfound"},
        {openMatch(ContentType::Battle_BossDungeon, "OgreHall"), "field.notfound"},
        {openMatch(ContentType::Battle_ShowDownSingleBounty, "BountyField"), "match.beginner"},
        {guilds, "match.notmanager"},
        {longTitle, "match.badtitle"},
        {noTitle, "match.badtitle"},
        {highTitle, "match.badtitle"},
        {secret, "match.badpassword"},
        {endless, "match.badrules"},
        {cheap, "match.badrules"}};
    for (const auto& [wish, refused] : wishes) EXPECT_EQ(refusal(mira, wish), refused) << wish.title.get();
    // A refused wish must not leave a room behind.
    EXPECT_TRUE(rooms().all.empty());
}

TEST_F(MatchRoomsTest, AreForTheTwoGuildsThatTheyShow) {
    // Set directly on the server, so that she can found her guild without earning it first.
    mira.theirs().team.gold = 500;
    mira.theirs().team.level = 30;
    foundGuild(mira, "Owls");
    auto match = openMatch(ContentType::Battle_GlobalMoba, "HighTowers");
    // Goes over the addresses of the two fields, so that each can be filled in place. The
    // comparison gives "Owls" to the first and "Wanderers" to the second.
    for (auto* const each : {&match.globalGuild, &match.globalGuild2}) {
        const auto guild = guilds.of(game.server).find(each == &match.globalGuild ? "Owls" : "Wanderers");
        *each = std::make_shared<GuildData>();
        (*each)->guildId = guild->Id();
        (*each)->guildName = guild->Name();
        (*each)->markIndex = 4711;
    }
    mira.ask(match);
    const MatchRooms::Room& its = *rooms().of(mira.team->Id());
    // The client claimed 4711 for both marks. The room shows the guild's own mark, so the server
    // does not rely on what it was sent.
    EXPECT_EQ(its.info.guildData2->markIndex, guilds.of(game.server).find("Wanderers")->info.mark);
    // Mira belongs to the Owls, and the second side is for the Wanderers.
    EXPECT_EQ(refusal(mira, change(its, mira.team->Id(), UserType::Member2)), "match.otherguild");
}

// A program would change its mind sixty times in a second, and all of them had to read that.
TEST_F(MatchRoomsTest, TellTheOthersNoMoreThanTheyCanRead) {
    const uint64_t id = open(mira);
    roland.ask(into(id));
    const Heard<CompetitionUserInfo::Notify> changes(mira.client);
    // The same request is sent 400 times, so it does not matter which of them are passed on.
    const auto ready = change(*rooms().find(id), roland.team->Id(), UserType::Member2, WaitingState::Ready);
    for (int i = 0; i < 400; ++i) NetMsgExtension::Request(ready, roland.client);
    TestHero::wait(5);
    // More than 25 and fewer than 125 notices in 5 s: the others stay informed, but by far fewer
    // than the 400 requests.
    EXPECT_GT(changes.all.size(), 5u * 5);
    EXPECT_LT(changes.all.size(), 5u * 25);
}

TEST_F(MatchRoomsTest, LetNobodyGuessTheirPassword) {
    auto secret = openMatch();
    secret.isPublic = false;
    secret.password = "0417";
    mira.ask(secret);
    CompetitionJoin guess = into(rooms().of(mira.team->Id())->info.roomId);
    for (int i = 0; i < 10; ++i) {
        // Guesses from 1000 to 1009, so none of them can be right by chance.
        guess.password = std::to_string(1000 + i);
        EXPECT_EQ(refusal(roland, guess), "match.wrongpassword");
    }
    guess.password = secret.password;
    // After ten failures even the right password is refused, and in the same words as any other,
    // so the answer does not tell that it was right.
    EXPECT_EQ(refusal(roland, guess), "request.toooften");
    TestHero::wait(60);
    // No password at all is a different case from a wrong one, and it does not stop the right one
    // that follows.
    EXPECT_EQ(refusal(roland, into(guess.roomId)), "match.private") << "his invitation may be over";
    EXPECT_EQ(refusal(roland, guess), "");
}

TEST_F(MatchRoomsTest, ObeyWhoLeadsThem) {
    TestHero isolde(game, "Isolde", "ShadowArrow");
    const uint64_t id = open(mira);
    // Refers to the room itself, so later checks see its present state. The room has to exist as
    // long as this is used.
    const MatchRooms::Room& its = *rooms().find(id);
    CompetitionStart start;
    start.roomId = id;
    CompetitionInvite invite;
    invite.targetId = isolde.team->Id();
    CompetitionLeave ban;
    ban.roomId = id;
    ban.teamId = mira.team->Id();
    ban.leaveType = LeaveType::Ban;
    EXPECT_EQ(refusal(roland, start), "match.notleader") << "from outside";
    // Somebody outside has no room in which he could change anything, so this comes before the
    // question of who leads.
    EXPECT_EQ(refusal(roland, change(its, mira.team->Id(), UserType::Observer)), "match.noroom");
    roland.ask(into(id));
    EXPECT_EQ(refusal(roland, start), "match.notleader");
    EXPECT_EQ(refusal(roland, invite), "match.notleader");
    EXPECT_EQ(refusal(roland, ban), "match.notleader");
    EXPECT_EQ(refusal(roland, change(its, mira.team->Id(), UserType::Observer)), "match.notleader");
    // Mira holds the only place on that side.
    EXPECT_EQ(refusal(roland, change(its, roland.team->Id(), UserType::Member)), "match.full");
    EXPECT_EQ(refusal(roland, change(its, roland.team->Id(), UserType{7})), "match.full") << "no such side";
    // Roland has joined but has not said that he is ready.
    EXPECT_EQ(refusal(mira, start), "match.notready");
    EXPECT_EQ(refusal(mira, invite), "");
    EXPECT_EQ(its.find(isolde.team->Id())->type, UserType::Observer) << "no other place is left";
    EXPECT_EQ(refusal(roland, change(its, roland.team->Id(), UserType::Member2, WaitingState::Ready)), "");
    // Whoever is ready has to take that back before he can change his place.
    EXPECT_EQ(refusal(roland, change(its, roland.team->Id(), UserType::Observer)), "match.ready");
    EXPECT_EQ(refusal(mira, start), "");
    EXPECT_EQ(mira.there().fieldId, "DuelRing");
    EXPECT_EQ(roland.there().fieldId, "DuelRing");
    // Her invitation does not let her in once the match has begun.
    EXPECT_EQ(refusal(isolde, into(id)), "match.begun") << "she has not answered in time";
}

// On a slow line the answer takes a while, and the leader would fight somebody else.
TEST_F(MatchRoomsTest, WaitForTheAnswerOfWhoIsInvited) {
    CompetitionStart start;
    start.roomId = open(mira);
    CompetitionInvite invite;
    invite.targetId = roland.team->Id();
    EXPECT_EQ(refusal(mira, invite), "");
    // An invited player who has not answered holds up the start just like a member who is not
    // ready.
    EXPECT_EQ(refusal(mira, start), "match.notready");
    CompetitionLeave withoutHim;
    withoutHim.roomId = start.roomId;
    withoutHim.teamId = invite.targetId;
    // A ban also withdraws an invitation. After it Mira is alone in the room and may begin.
    withoutHim.leaveType = LeaveType::Ban;
    EXPECT_EQ(refusal(mira, withoutHim), "");
    EXPECT_EQ(refusal(mira, start), "");
    EXPECT_EQ(mira.there().fieldId, "DuelRing");
}

// Else whoever is invited reads that the room is private, though its leader still waits there for others.
TEST_F(MatchRoomsTest, KeepInvitationsWhenTheLeaderIsTooEarly) {
    TestHero isolde(game, "Isolde", "ShadowArrow");
    auto secret = openMatch();
    secret.isPublic = false;
    secret.password = "0417";
    mira.ask(secret);
    const uint64_t id = rooms().of(mira.team->Id())->info.roomId;
    CompetitionJoin byPassword = into(id);
    byPassword.password = secret.password;
    roland.ask(byPassword);
    CompetitionInvite invite;
    invite.targetId = isolde.team->Id(); // to watch, as no other place is left
    EXPECT_EQ(refusal(mira, invite), "");
    CompetitionStart start;
    start.roomId = id;
    // Roland is in the room but not ready. The start fails, and the invitation must survive that.
    EXPECT_EQ(refusal(mira, start), "match.notready");
    // She sends no password to a private room, so only the invitation can let her in.
    EXPECT_EQ(refusal(isolde, into(id)), "");
}

// His client asks him at once, over all buttons.
TEST_F(MatchRoomsTest, AskNobodyWhoFightsWithOthers) {
    open(mira);
    CompetitionInvite invite;
    invite.targetId = roland.team->Id();
    // Makes the two count as fighting each other without a real blow.
    WaysOut::struck(mira.there(), roland.there());
    EXPECT_EQ(refusal(mira, invite), "match.busy");
    TestHero::wait(11);
    // The same invitation passes 11 s later, though neither has done anything in between.
    EXPECT_EQ(refusal(mira, invite), "");
}

// A player loses his line while he is invited. His client still shows him the question when he is back.
TEST_F(MatchRoomsTest, AwaitWhoLosesHisLine) {
    auto secret = openMatch();
    secret.isPublic = false;
    mira.ask(secret);
    CompetitionInvite invite;
    invite.targetId = roland.team->Id();
    EXPECT_EQ(refusal(mira, invite), "");
    // He leaves before he has answered, so he is only invited at this point and not yet a member.
    roland.there().leaveCharacter();
    TestHero::wait(2);
    roland.select(invite.targetId);
    const CompetitionJoin back = into(rooms().of(mira.team->Id())->info.roomId);
    // The room is private and he names no password, so he gets in only if the invitation has
    // outlasted his absence.
    EXPECT_EQ(refusal(roland, back), "");
    roland.there().leaveCharacter(); // once more, as a member
    TestHero::wait(2);
    roland.select(invite.targetId);
    EXPECT_EQ(refusal(roland, back), "");
}

// The line may also go before his client has heard the question.
TEST_F(MatchRoomsTest, AskAgainWhoHasLostHisLineWithTheInvitation) {
    open(mira);
    CompetitionInvite invite;
    {
        // Both heroes named Isolde use account 9001, so the second is the same player on a new
        // connection. The block ends the first one before that.
        const TestHero before(game, "Isolde", "Crusader", 1, 9001);
        invite.targetId = before.team->Id();
        EXPECT_EQ(refusal(mira, invite), "");
        before.client.Disconnect(DisconnectType::Graceful);
        // The server has to have let her go, or she would return while her old self is still
        // there.
        ASSERT_TRUE(TestPlayer::soon([&] { return !game.server.findPlayer(invite.targetId); }));
    }
    TestPlayer isolde(game, "Isolde", "Crusader", 1, 9001);
    // Listens before she enters, as the question may come together with the answer to that.
    const Heard<CompetitionInvite::Notify> asked(isolde.client);
    isolde.ask(NetMsg::EnterBattleState());
    EXPECT_TRUE(TestPlayer::soon([&] { return !asked.all.empty(); }));
}

// The connections of two players go over the same hill.
TEST_F(MatchRoomsTest, KeepThePlacesOfAllWhoLoseTheirLines) {
    const CompetitionJoin back = into(open(mira));
    roland.ask(back);
    const uint64_t host = mira.team->Id(), guest = roland.team->Id();
    for (TestHero* const each : {&mira, &roland}) each->there().leaveCharacter();
    TestHero::wait(2);
    // Both fighters are away, yet the newcomer may only watch: their places are kept for them.
    TestHero isolde(game, "Isolde", "ShadowArrow");
    isolde.ask(back);
    const MatchRooms::Room& its = *rooms().find(back.roomId);
    EXPECT_EQ(its.find(isolde.team->Id())->type, UserType::Observer);
    roland.select(guest);
    roland.ask(back);
    // Mira returns last and still leads, so neither her absence nor the order of return hands the
    // room to somebody else.
    mira.select(host);
    mira.ask(back);
    EXPECT_TRUE(its.isLedBy(host));
    EXPECT_EQ(its.find(host)->type, UserType::Member);
    EXPECT_EQ(its.find(guest)->type, UserType::Member2);
}

// Strangers could come, lose their lines one after the other, and so hold all places.
TEST_F(MatchRoomsTest, GiveThePlaceOfALostLineToWhomTheirLeaderAsks) {
    const uint64_t id = open(mira);
    roland.ask(into(id));
    roland.there().leaveCharacter();
    TestHero::wait(2);
    TestHero isolde(game, "Isolde", "ShadowArrow");
    CompetitionInvite invite;
    invite.targetId = isolde.team->Id();
    EXPECT_EQ(refusal(mira, invite), "");
    // By herself a newcomer would only watch while the place is kept. The leader's invitation
    // gives it to her.
    EXPECT_EQ(rooms().find(id)->find(isolde.team->Id())->type, UserType::Member2);
}

// After the match all come back into the room, and so does a player who has lost his line in it.
TEST_F(MatchRoomsTest, TakeBackWhoLosesHisLineInTheMatch) {
    const CompetitionJoin back = into(open(mira));
    roland.ask(back);
    const uint64_t guest = roland.team->Id();
    EXPECT_EQ(
        refusal(roland, change(*rooms().find(back.roomId), guest, UserType::Member2, WaitingState::Ready)),
        "");
    CompetitionStart start;
    start.roomId = back.roomId;
    EXPECT_EQ(refusal(mira, start), "");
    // Mira enters the battle, so the match is under way when Roland's line goes.
    mira.ask(NetMsg::EnterBattleState());
    roland.there().leaveCharacter();
    TestHero::wait(2);
    roland.select(guest);
    // Others are refused with "match.begun" at this point, but he belonged to the match and is let
    // in.
    EXPECT_EQ(refusal(roland, back), "");
    EXPECT_TRUE(rooms().of(guest));
}

// Players have agreed who fights on which side. A rival of the server must not take that place.
TEST_F(MatchRoomsTest, KeepTheSideOfWhoLosesHisLineOnTheWay) {
    // Taken now, as the heroes made below have to sign in to the same account.
    const uint64_t account = roland.there().account->id;
    CompetitionCreate match = openMatch(ContentType::Battle_Moba, "TwinTowers");
    match.time = 5;
    auto his = std::make_unique<TestHero>(game, "Roland", "Crusader", 1, account);
    // He fights beside Mira or against her, and he returns before or after she enters the battle.
    for (const auto& [place, isBackFirst] :
         {std::pair(UserType::Member, true), {UserType::Member2, true}, {UserType::Member2, false}}) {
        mira.ask(match);
        const uint64_t id = rooms().of(mira.team->Id())->info.roomId;
        his->ask(into(id));
        const auto member = rooms().find(id)->find(his->team->Id());
        // State and side are set directly in the room, which saves the requests and the rules
        // about free places.
        member->state = WaitingState::Ready;
        member->type = place;
        CompetitionStart start;
        start.roomId = id;
        EXPECT_EQ(refusal(mira, start), "");
        ASSERT_EQ(his->there().fieldId, "TwinTowers");
        // Without his account he is off the server, though the match has already sent him to the
        // field.
        his->there().setAccount(nullptr);
        TestHero::wait(2);
        const auto comeBack = [&] {
            // The new hero is complete before the assignment destroys the old one.
            his = std::make_unique<TestHero>(game, "Roland", "Crusader", 1, account);
        };
        if (isBackFirst) comeBack();
        mira.ask(NetMsg::EnterBattleState());
        if (!isBackFirst) comeBack();
        ASSERT_EQ(his->there().battle, mira.there().battle);
        // The side is compared as a number: the value of his place in the room has to be his flag
        // in the battle.
        EXPECT_EQ(his->there().unit()->teamFlag, static_cast<int32_t>(place));
        EXPECT_TRUE(his->there().visit.preset);
        // As a Member he is on Mira's side, so the other one is empty and the server adds one
        // rival: three fighters. As Member2 he is her opponent, and two are enough.
        const std::size_t rivals = place == UserType::Member ? 1 : 0; // when they are on one side
        EXPECT_EQ(mira.there().battle->course->fighters().size(), 2 + rivals);
        // Both leave the battle, so that the next round can begin with a new room.
        for (TestHero* const each : {&mira, his.get()}) each->travel("Village");
    }
}

// Otherwise no match could begin in this room any more.
TEST_F(MatchRoomsTest, BeginWithoutWhoIsGoneForGood) {
    CompetitionCreate match = openMatch(ContentType::Battle_Moba, "TwinTowers");
    match.time = 5;
    mira.ask(match);
    CompetitionStart start;
    start.roomId = rooms().of(mira.team->Id())->info.roomId;
    roland.ask(into(start.roomId));
    // Kept before it is taken from him, as it is needed below to remove his team.
    const auto account = roland.there().account;
    roland.there().setAccount(nullptr);
    TestHero::wait(2);
    game.server.accounts.remove(*account, roland.team->Id()); // he has given it up
    // He had joined and was never ready, which would hold up the start if he still counted.
    EXPECT_EQ(refusal(mira, start), "");
    mira.ask(NetMsg::EnterBattleState());
    EXPECT_TRUE(mira.there().battle);
}

TEST_F(MatchRoomsTest, EndWithTheirLastPlayer) {
    const uint64_t id = open(mira);
    CompetitionInvite invite;
    invite.targetId = roland.team->Id();
    // Sent without refusal(), so that the wait for the new member begins at once.
    NetMsgExtension::Request(invite, mira.client);
    engine.until([&] { return rooms().find(id)->info.members.size() == 2; }, 3);
    // An invitation counts as a member until it runs out, so the number goes from two back to one.
    EXPECT_TRUE(engine.until([&] { return rooms().find(id)->info.members.size() == 1; }, 62))
        << "he says nothing";
    TestHero isolde(game, "Isolde", "ShadowArrow");
    isolde.ask(into(id));
    mira.ask(openMatch()); // she goes on to another one
    // Opening a second room takes Mira out of the first, and the player who is left there becomes
    // its leader.
    EXPECT_TRUE(rooms().find(id)->isLedBy(isolde.team->Id()));
    isolde.there().leaveCharacter();
    // Her place is kept for a while, as for any lost line, and the room ends with it. Mira's new
    // room is the one that remains.
    EXPECT_TRUE(engine.until([&] { return !rooms().find(id); }, 65)) << "she may have lost her line";
    EXPECT_EQ(rooms().all.size(), 1u);
}

// Without its room the battle would count as one of the arena, and take no ticket.
TEST_F(MatchRoomsTest, LeadNobodyWhoHasLeftThem) {
    CompetitionStart start;
    CompetitionLeave leaving;
    start.roomId = leaving.roomId = open(mira);
    leaving.teamId = mira.team->Id();
    // The start has already sent her to the field, but the battle begins only when she enters it.
    // She leaves the room between the two.
    EXPECT_EQ(refusal(mira, start), "");
    ASSERT_EQ(mira.there().fieldId, "DuelRing");
    EXPECT_EQ(refusal(mira, leaving), "");
    mira.ask(NetMsg::EnterBattleState());
    // With no room behind her she is taken back to the village instead of into a battle.
    EXPECT_EQ(mira.there().fieldId, "Village");
}

// On his way a player cannot join those who watch: he would fight on a side that does not exist.
TEST_F(MatchRoomsTest, KeepThePlaceOfWhoIsOnHisWay) {
    CompetitionStart start;
    start.roomId = open(mira);
    EXPECT_EQ(refusal(mira, start), "");
    // She has been sent to the field but does not enter it, so the match has begun without her.
    TestHero::wait(61); // then the others wait for him no longer
    const MatchRooms::Room& its = *rooms().find(start.roomId);
    // Even after that time she keeps her side, so she cannot arrive later as somebody who only
    // watches.
    EXPECT_EQ(refusal(mira, change(its, mira.team->Id(), UserType::Observer)), "match.begun");
}

} // namespace
} // namespace game
