// Whoever leads a room or a party decides who is in it, and nobody is asked without end.
#include <gtest/gtest.h>

#include "battle/monsters/Monster.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/base/ServerError.h"
#include "messages/battle/EnterBattle.h"
#include "messages/character/Profile.h"
#include "messages/chat/SendMail.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"
#include "messages/friends/Friends.h"
#include "messages/party/Party.h"
#include "messages/party/PartyInvitations.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "messages/travel/Warps.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/battle/ways/Tickets.h"
#include "server/subjects/contests/DungeonRooms.h"
#include "server/subjects/contests/MatchRooms.h"
#include "server/subjects/social/Parties.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/steps/BossOfToday.h"
#include "tests/support/steps/JoinParty.h"
#include "tests/support/steps/OpenMatch.h"

namespace game {
namespace {

using namespace NetMsg;

// The leader owns a room, a party or a match, and the pest is the one sent away, kept waiting or,
// now and then, left in charge. Requests with an answer go by ask or refused; the rest go by tell,
// and their effect is then read from the server or from the notices that Heard has collected.
class SentAway : public testing::Test {
protected:
    // Sends without waiting for an answer and lets five frames pass, so that the server has acted
    // and its notices have reached the clients before the next line looks.
    template <class Message>
    static void tell(const TestPlayer& who, const Message& message) {
        NetMsgExtension::Request(message, who.client);
        TestEngine::frames(5);
    }

    TestEngine engine;
    TestGame game;
    TestPlayer leader{game, "Leader", "Crusader", 30}, pest{game, "Pest", "Crusader", 30};
};

TEST_F(SentAway, FromARoomForADungeon) {
    using enum DungeonQueue_Enqueue::ResultCode;
    const DungeonRoomCreate create = bossOfToday();
    // Two ways into the same room: by its number, and by a search for any room of that dungeon. A
    // ban has to close both.
    DungeonQueue_Enqueue byNumber, any;
    byNumber.roomId = leader.ask(create).roomId;
    any.dungeonId = create.dungeonId;
    EXPECT_EQ(pest.ask(any).result, Success);
    DungeonRoomBan ban;
    ban.teamId = pest.team->Id();
    tell(leader, ban);
    EXPECT_EQ(pest.ask(byNumber).result, RoomIsNotExists);
    EXPECT_EQ(pest.ask(any).result, RoomIsNotExists);
    // An invitation from the leader takes the ban back, so the request that failed before now
    // succeeds.
    DungeonRoomInvite invite;
    invite.roomId = byNumber.roomId;
    invite.invitee = pest.team->Id();
    leader.ask(invite);
    EXPECT_EQ(pest.ask(byNumber).result, Success) << "the leader has thought better of it";
}

TEST_F(SentAway, ButNotWhoLosesHisLineForAMoment) {
    using enum DungeonQueue_Enqueue::ResultCode;
    DungeonQueue_Enqueue enter;
    enter.roomId = leader.ask(bossOfToday()).roomId;
    EXPECT_EQ(pest.ask(enter).result, Success);
    // Closing the room makes sure that he comes back as one who belongs there, and not as any
    // stranger who finds it open.
    tell(leader, DungeonRoomChangeOption()); // nobody else may come
    pest.there().leaveCharacter();
    TestEngine::frames(30);
    pest.select(pest.team->Id());
    EXPECT_EQ(pest.ask(enter).result, Success);
}

// Their room begins by itself once it is full. Each would pay for another fight, unasked.
TEST_F(SentAway, ToNoSecondFightWhenOneOfThemHasLostHisLineInTheFirst) {
    // With a limit of two, the leader and the pest fill the room, which is what sets off a start
    // by itself.
    changeable(*Data::GameParameters()).dungeonMaxMember = 2;
    const auto all = {&leader, &pest};
    DungeonQueue_Enqueue enter;
    enter.roomId = leader.ask(bossOfToday()).roomId;
    // The reference stays good because the leader never gives up the room in this test.
    const DungeonRooms::Room& room = *dungeonRooms.of(game.server).find(enter.roomId);
    DungeonRoomChangeOption option;
    option.isPublic = option.isAutoStart = true;
    tell(leader, option);
    const auto arrive = [&] {
        for (TestPlayer* const each : all) each->ask(EnterBattleState());
    };
    arrive();
    pest.ask(enter);
    for (const TestPlayer* const each : all) tell(*each, DungeonRoomReady());
    // This must be an ASSERT: without a first fight, the rest would say nothing about a second
    // one.
    ASSERT_TRUE(TestEngine::until([&] { return room.battle != 0; }, 10));
    arrive();
    pest.there().leaveCharacter();
    TestEngine::frames(60);
    // He comes back in the village while the fight goes on without him, and the others return by
    // WarpToField.
    pest.select(pest.team->Id());
    for (TestPlayer* const each : all) each->ask(WarpToField());
    arrive();
    // He takes his place again and the room is full once more, but this is no wish for another
    // fight, so no start may be set.
    EXPECT_EQ(pest.ask(enter).result, DungeonQueue_Enqueue::ResultCode::Success);
    EXPECT_FALSE(TestEngine::until([&] { return room.startsAt != 0; }, 3));
    option.isPublic = false;
    tell(leader, option);
    EXPECT_FALSE(TestEngine::until([&] { return room.startsAt != 0; }, 3)) << "he only keeps others out";
    // Leaving and entering by his own will is such a wish, and now the full room starts by itself.
    pest.ask(DungeonQueue_Dequeue());
    pest.ask(enter);
    EXPECT_TRUE(TestEngine::until([&] { return room.startsAt != 0; }, 3)) << "he has come for another one";
}

// A leader who comes back leads his room again: whoever does so meanwhile may have no ticket for the others.
TEST_F(SentAway, NobodyFromTheLeadBecauseHeLosesTheLine) {
    for (TestPlayer* const each : {&leader, &pest}) each->ask(EnterBattleState());
    const uint64_t id = leader.team->Id();
    // Gone for 60 frames, then back with the same character. He is in the world again but has not
    // yet asked for his room.
    const auto loseLine = [&] {
        leader.there().leaveCharacter();
        TestEngine::frames(60);
        leader.select(id);
        leader.ask(EnterBattleState());
    };
    DungeonQueue_Enqueue enter;
    enter.roomId = leader.ask(bossOfToday()).roomId;
    pest.ask(enter);
    // Looks the room up each time, so it gives the leader of that moment.
    const auto leads = [&] { return dungeonRooms.of(game.server).find(enter.roomId)->master(); };
    loseLine();
    EXPECT_EQ(leads(), pest.team->Id());
    EXPECT_EQ(leader.ask(enter).result, DungeonQueue_Enqueue::ResultCode::Success);
    EXPECT_EQ(leads(), id);
    // This time he leaves by request. Coming back then gives him no claim to the lead, and the
    // pest keeps it.
    tell(leader, DungeonQueue_Dequeue());
    leader.ask(enter);
    EXPECT_EQ(leads(), pest.team->Id()) << "he has left it himself";

    leader.ask(openMatch());
    Competition::CompetitionJoin join;
    join.roomId = matchRooms.of(game.server).of(id)->info.roomId;
    pest.ask(join);
    const Heard<Competition::CompetitionUserInfo::Notify> changes(pest.client);
    loseLine();
    // Being back in the game is not enough. The lead returns only when he joins the match again,
    // two lines below.
    EXPECT_FALSE(matchRooms.of(game.server).find(join.roomId)->isLedBy(id));
    leader.ask(join);
    EXPECT_TRUE(matchRooms.of(game.server).find(join.roomId)->isLedBy(id));
    ASSERT_FALSE(changes.all.empty());
    // The others have to hear of it as well, or their clients would go on showing the wrong
    // leader.
    EXPECT_TRUE(changes.all.back().isNewMaster);
}

// A full room keeps its leader's place for a minute: he may be the only one with a ticket for the others.
TEST_F(SentAway, NobodyTakesThePlaceOfWhoLeadsAndLosesTheLine) {
    using enum DungeonQueue_Enqueue::ResultCode;
    leader.ask(EnterBattleState());
    DungeonQueue_Enqueue enter;
    enter.roomId = leader.ask(bossOfToday()).roomId;
    // Three guests and the leader make four, which fills the room. The pest is the fifth.
    TestPlayer second(game, "Second", "Crusader", 30), third(game, "Third", "Crusader", 30),
        fourth(game, "Fourth", "Crusader", 30);
    for (TestPlayer* const each : {&second, &third, &fourth}) EXPECT_EQ(each->ask(enter).result, Success);
    const uint64_t id = leader.team->Id();
    leader.there().leaveCharacter();
    TestEngine::frames(60);
    // Only three are present now, yet the room counts as full because the leader's place is kept
    // for him.
    EXPECT_EQ(pest.ask(enter).result, RoomIsFull);
    leader.select(id);
    EXPECT_EQ(leader.ask(enter).result, Success);

    leader.there().leaveCharacter();
    // At 30 frames a second these are 65 seconds, a little more than the minute for which the
    // place is kept.
    TestEngine::frames(65 * 30);
    EXPECT_EQ(pest.ask(enter).result, Success) << "he does not come back";
}

// One always leaves the room at the last moment, another is never ready. Their leader cannot see whose fault
// it is.
TEST_F(SentAway, WhoKeepsTheOthersFromGoing) {
    using enum DungeonQueue_Enqueue::ResultCode;
    TestPlayer sleeper(game, "Sleeper", "Crusader", 30);
    for (TestPlayer* const each : {&leader, &pest, &sleeper}) each->ask(EnterBattleState());
    DungeonQueue_Enqueue enter;
    enter.roomId = leader.ask(bossOfToday()).roomId;
    const Heard<DungeonRoomStart::WillBeStartedNotify> starts(leader.client);
    // Each turn he enters, the leader starts and the notice goes out, and then he leaves. After
    // three such turns the room no longer lets him in.
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(pest.ask(enter).result, Success);
        tell(leader, DungeonRoomStart());
        EXPECT_EQ(starts.all.size(), i + 1u);
        tell(pest, DungeonQueue_Dequeue());
    }
    EXPECT_EQ(pest.ask(enter).result, RoomIsNotExists);

    EXPECT_EQ(sleeper.ask(enter).result, Success);
    const auto goes = [&] { return leader.there().fieldId != "Village"; };
    // The sleeper never says that he is ready, so a start may come to nothing. Within four tries
    // the room must go without him. The loop ends early once the leader has left the village.
    for (int i = 0; i < 4 && !goes(); ++i) {
        tell(leader, DungeonRoomStart());
        tell(leader, DungeonRoomReady());
        TestEngine::until(goes, 10);
    }
    EXPECT_TRUE(goes());
    // He was left behind and not taken along unready.
    EXPECT_EQ(sleeper.there().fieldId, "Village");
}

// The others only see that somebody cannot go.
TEST_F(SentAway, NobodyWithoutHavingHeardWhatKeepsHim) {
    for (TestPlayer* const each : {&leader, &pest}) each->ask(EnterBattleState());
    const DungeonRoomCreate create = bossOfToday();
    DungeonQueue_Enqueue enter;
    enter.roomId = leader.ask(create).roomId;
    pest.ask(enter);
    const FieldData& boss = *Data::FieldTable()->Get(create.dungeonId);
    const Heard<ServerError> reasons(pest.client);
    // Uses up all his tickets of the day, so that the first start fails for want of one.
    while (pest.theirs().GetTicketRemain(boss.GetContentType(), TimeUtil::getGameDay()) > 0)
        Tickets::use(pest.there(), boss);
    tell(leader, DungeonRoomStart());
    // He still has no ticket, but the second start tells him that he is dead. Of the two reasons,
    // death comes first.
    pest.there().unit()->setCurHp(0);
    tell(leader, DungeonRoomStart());
    ASSERT_EQ(reasons.all.size(), 2u);
    EXPECT_EQ(reasons.all[0].msg, "dungeon.noticket");
    EXPECT_EQ(reasons.all[1].msg, "travel.dead");
}

// A player has said that he is ready for the match, and lies dead somewhere.
TEST_F(SentAway, WhoKeepsTheOthersFromTheirMatch) {
    for (TestPlayer* const each : {&leader, &pest}) each->ask(EnterBattleState());
    leader.ask(openMatch());
    Competition::CompetitionStart start;
    Competition::CompetitionJoin join;
    start.roomId = join.roomId = matchRooms.of(game.server).of(leader.team->Id())->info.roomId;
    pest.ask(join);
    pest.there().unit()->setCurHp(0);
    // The dead player holds up the first two starts, and the leader stays in the village. The
    // third start goes through without him.
    for (int i = 0; i < 3; ++i) {
        tell(leader, start);
        EXPECT_EQ(leader.there().fieldId, i < 2 ? "Village" : "DuelRing");
        // Time passes between the tries, so that each start is one of its own and not a repetition
        // of the last.
        skipSeconds(151);
    }
    // He was taken out of the match and is also kept from joining again.
    EXPECT_EQ(pest.refused(join), "match.sentaway");
}

// A player who is called into the match and does not come would keep the others waiting for ever. Once he is
// sent away he takes no place in the next match, either.
TEST_F(SentAway, WhoNeverComesToTheirMatch) {
    TestPlayer rival(game, "Rival", "Crusader", 30);
    for (TestPlayer* const each : {&leader, &pest, &rival}) each->ask(EnterBattleState());
    leader.ask(openMatch());
    Competition::CompetitionStart start;
    Competition::CompetitionJoin join;
    start.roomId = join.roomId = matchRooms.of(game.server).of(leader.team->Id())->info.roomId;
    // Plays one round against the given player: he joins and says that he is ready, the leader
    // starts and enters. Gives the field in which the leader then is.
    const auto begin = [&](TestPlayer& against) {
        against.ask(join);
        Competition::CompetitionChangeUserInfo ready;
        ready.roomId = join.roomId;
        const auto member = matchRooms.of(game.server).find(join.roomId)->find(against.team->Id());
        // A copy, so that only the request carries the new state and the server's own record
        // changes by its answer alone.
        ready.userInfo = std::make_shared<Competition::UserInfo>(*member);
        ready.userInfo->state = Competition::WaitingState::Ready;
        tell(against, ready);
        tell(leader, start);
        leader.ask(EnterBattleState());
        return leader.there().fieldId;
    };
    ASSERT_EQ(begin(pest), "DuelRing");
    // The leader has been in the ring and returns. The pest was called as well but never entered.
    leader.ask(WarpToField());
    leader.ask(EnterBattleState());
    TestEngine::wait(60);
    Competition::CompetitionLeave ban;
    ban.roomId = join.roomId;
    ban.teamId = pest.team->Id();
    tell(leader, ban);
    // He is in the village and not on his way to the ring, although he had been called there.
    EXPECT_EQ(pest.there().fieldId, "Village");
    // The same match room serves again, with the rival in the place that the pest no longer holds.
    EXPECT_EQ(begin(rival), "DuelRing");
}

// Somebody opens a room or a party to all, and does nothing. Who looks for company finds others the next
// time.
TEST_F(SentAway, NobodyMeetsTheSameIdlerAgain) {
    const DungeonRoomCreate create = bossOfToday();
    TestPlayer third(game, "Third", "Crusader", 30), seeker(game, "Seeker", "Crusader", 30);
    PartyCreate party;
    party.option = PartyCreate::Option::Public;
    // The pest's room comes first and the third player's second, which the index below relies on.
    std::vector<uint64_t> rooms;
    for (TestPlayer* const each : {&pest, &third}) {
        rooms.push_back(each->ask(create).roomId);
        tell(*each, party);
    }
    DungeonQueue_Enqueue any;
    any.dungeonId = create.dungeonId;
    party.option = PartyCreate::Option::AutoJoin;
    const Parties& parties = game.server.parties;
    // The seeker meets the pest, then the third player, then the pest again: whoever he has just
    // left comes last in the next search. For rooms that is rooms[0], rooms[1], rooms[0].
    for (const TestPlayer* const each : {&pest, &third, &pest}) {
        EXPECT_EQ(seeker.ask(any).roomId, rooms[each == &pest ? 0 : 1]);
        tell(seeker, DungeonQueue_Dequeue());
        tell(seeker, party);
        // The same party id for both means that they are in one party.
        EXPECT_EQ(parties.idFor(seeker.there()), parties.idFor(each->there()));
        tell(seeker, PartyLeave());
    }
}

// Who looks for a room comes into one where nothing happens only if there is no other.
TEST_F(SentAway, IdleRoomsComeLast) {
    const DungeonRoomCreate create = bossOfToday();
    DungeonQueue_Enqueue any;
    any.dungeonId = create.dungeonId;
    const TestPlayer third(game, "Third", "Crusader", 30);
    TestPlayer seeker(game, "Seeker", "Crusader", 30);
    const uint64_t idle = pest.ask(create).roomId;
    // The seeker goes in and stays, so that somebody is waiting for this leader while the time
    // runs.
    EXPECT_EQ(seeker.ask(any).roomId, idle);
    TestEngine::frames(65 * 30);
    tell(seeker, DungeonQueue_Dequeue());
    // Opened only after the wait, so this room has kept nobody waiting. A search must prefer it to
    // the older one.
    const uint64_t next = leader.ask(create).roomId;
    tell(third, any);
    EXPECT_EQ(dungeonRooms.of(game.server).of(third.team->Id())->first, next);
}

// A guest who leaves at once has not waited for the leader of the room.
TEST_F(SentAway, NobodyIsIdleForWhomNobodyHasWaited) {
    const DungeonRoomCreate create = bossOfToday();
    DungeonQueue_Enqueue any;
    any.dungeonId = create.dungeonId;
    TestPlayer guest(game, "Guest", "Crusader", 30), seeker(game, "Seeker", "Crusader", 30);
    const uint64_t first = leader.ask(create).roomId;
    EXPECT_EQ(guest.ask(any).roomId, first);
    // He leaves before the 65 seconds begin, so nobody is in the room with its leader during that
    // time.
    tell(guest, DungeonQueue_Dequeue());
    TestEngine::frames(65 * 30);
    pest.ask(create);
    // The first room is not held to be idle and still comes before the newer one.
    EXPECT_EQ(seeker.ask(any).roomId, first);
}

TEST_F(SentAway, NobodyIsIdleWhoLeadsHimselfAlone) {
    const DungeonRoomCreate create = bossOfToday();
    DungeonQueue_Enqueue any;
    any.dungeonId = create.dungeonId;
    TestPlayer heir(game, "Heir", "Crusader", 30), seeker(game, "Seeker", "Crusader", 30);
    const uint64_t first = leader.ask(create).roomId;
    EXPECT_EQ(heir.ask(any).roomId, first);
    // The heir now leads an empty room. Nobody waits for him, so the time that follows must not
    // count against him.
    tell(leader, DungeonQueue_Dequeue());
    TestEngine::frames(65 * 30);
    pest.ask(create);
    EXPECT_EQ(seeker.ask(any).roomId, first);
}

TEST_F(SentAway, FromAMatch) {
    leader.ask(openMatch());
    Competition::CompetitionJoin join;
    join.roomId = matchRooms.of(game.server).of(leader.team->Id())->info.roomId;
    EXPECT_EQ(pest.refused(join), "");
    Competition::CompetitionLeave ban;
    ban.roomId = join.roomId;
    ban.teamId = pest.team->Id();
    // Says that the leader sends him away, in the same message by which members leave by
    // themselves.
    ban.leaveType = Competition::LeaveType::Ban;
    tell(leader, ban);
    EXPECT_EQ(pest.refused(join), "match.sentaway");
    // As with rooms for dungeons, an invitation from the leader undoes the ban.
    Competition::CompetitionInvite invite;
    invite.targetId = pest.team->Id();
    tell(leader, invite);
    EXPECT_EQ(pest.refused(join), "");
}

TEST_F(SentAway, FromAParty) {
    PartyCreate open, search;
    open.option = PartyCreate::Option::Public;
    search.option = PartyCreate::Option::AutoJoin;
    // membersWith gives the others and not the player himself, so empty means that the leader is
    // alone.
    const auto areTogether = [&] { return !game.server.parties.membersWith(leader.there()).empty(); };
    tell(leader, open);
    tell(pest, search);
    EXPECT_TRUE(areTogether());
    PartyBan ban;
    ban.teamId = pest.team->Id();
    tell(leader, ban);
    // The same search that brought them together before must now pass this party over.
    tell(pest, search);
    EXPECT_FALSE(areTogether());

    TestPlayer accomplice(game, "Accomplice", "Crusader", 30);
    tell(accomplice, search);
    // The pest leaves whatever party he has, so that being busy cannot be the reason why the first
    // invitation does not reach him.
    tell(pest, PartyLeave());
    EXPECT_TRUE(areTogether());
    PartyInvite invite;
    invite.targetId = pest.team->Id();
    const Heard<PartyInvite::Notify> asked(pest.client);
    // A mere member cannot bring back somebody whom the leader has sent away. No notice reaches
    // the pest until the leader himself invites him.
    tell(accomplice, invite);
    EXPECT_EQ(asked.all.size(), 0u);
    tell(leader, invite);
    EXPECT_EQ(asked.all.size(), 1u);
}

// Whoever leads the party while its master is away can neither send him away nor keep the lead.
TEST_F(SentAway, NobodyFromHisPartyBecauseHeLosesTheLine) {
    PartyCreate open, search;
    open.option = PartyCreate::Option::Public;
    search.option = PartyCreate::Option::AutoJoin;
    tell(leader, open);
    tell(pest, search);
    // The ids are read now, because the players have no account left once they are cut off below.
    const uint64_t account = leader.there().account->id, pests = pest.there().account->id;
    PartyBan ban;
    ban.teamId = leader.team->Id();
    leader.there().setAccount(nullptr);
    // The pest tries to use the moment in which he leads. The check further down shows that it
    // came to nothing.
    tell(pest, ban);
    pest.there().setAccount(nullptr);
    // Both return on new connections to their old accounts, the leader first.
    const TestPlayer back(game, "Leader", "Crusader", 30, account), next(game, "Pest", "Crusader", 30, pests);
    ASSERT_EQ(game.server.parties.membersWith(back.there()).size(), 1u);
    tell(next, ban);
    EXPECT_EQ(game.server.parties.membersWith(back.there()).size(), 1u) << "he leads it again";
}

// A search has brought somebody in, who leads for a moment.
TEST_F(SentAway, NobodyByWhoLeadsInAnothersPlace) {
    TestPlayer mate(game, "Mate", "Crusader", 30);
    const uint64_t his = mate.team->Id();
    PartyCreate party;
    party.option = PartyCreate::Option::Public;
    tell(leader, party);
    party.option = PartyCreate::Option::AutoJoin;
    DungeonQueue_Enqueue enter;
    enter.roomId = leader.ask(bossOfToday()).roomId;
    leader.ask(openMatch());
    Competition::CompetitionJoin join;
    join.roomId = matchRooms.of(game.server).of(leader.team->Id())->info.roomId;
    // The order counts: the pest joins before the mate everywhere and is therefore the one who
    // takes over from the leader.
    for (TestPlayer* const each : {&pest, &mate}) {
        tell(*each, party);
        each->ask(enter);
        each->ask(join);
    }
    // Cutting off the account takes the leader out of the party, the room and the match at the
    // same time.
    leader.there().setAccount(nullptr);
    TestEngine::frames(60);
    PartyBan fromParty;
    DungeonRoomBan fromRoom;
    Competition::CompetitionLeave fromMatch;
    // All three messages name the mate, so one helper's try is made in each of the three places.
    fromParty.teamId = fromRoom.teamId = fromMatch.teamId = his;
    fromMatch.roomId = join.roomId;
    const Heard<ServerError> refusals(pest.client);
    tell(pest, fromParty);
    tell(pest, fromRoom);
    tell(pest, fromMatch);
    ASSERT_EQ(refusals.all.size(), 3u);
    for (const ServerError& each : refusals.all) EXPECT_EQ(each.msg, "leader.away");
    // Well beyond the time for which a missing leader is waited for. From then on the pest leads
    // in his own right and may send others away.
    TestEngine::wait(190);
    tell(pest, fromRoom);
    EXPECT_FALSE(dungeonRooms.of(game.server).find(enter.roomId)->has(his)) << "he does not come back";
}

// A client that never answers would keep its place in the party.
TEST_F(SentAway, WhoDoesNotAnswerAnInvitation) {
    PartyInvite invitation;
    invitation.targetId = pest.team->Id();
    const Heard<PartyInviteCancel::Notify> ends(pest.client);
    tell(leader, invitation);
    const Parties& parties = game.server.parties;
    // An open invitation already gives the leader a party, whose id is not his own. A player
    // without a party has his team's id here, which is how its end is seen below.
    ASSERT_NE(parties.idFor(leader.there()), leader.team->Id());
    EXPECT_TRUE(TestEngine::until([&] { return parties.idFor(leader.there()) == leader.team->Id(); }, 70));
    // The invited player hears once that the invitation has ended, so that his client can close
    // the question.
    EXPECT_EQ(ends.all.size(), 1u);
    EXPECT_EQ(parties.idFor(pest.there()), pest.team->Id());
}

// Otherwise somebody whom a player has blocked would be in his party or room again each evening.
TEST_F(SentAway, WhoIsBlockedComesToNoneOfHisRooms) {
    BlockUserAdd block;
    block.teamId = pest.team->Id();
    leader.ask(block);
    PartyCreate party;
    party.option = PartyCreate::Option::Public;
    tell(leader, party);
    party.option = PartyCreate::Option::AutoJoin;
    tell(pest, party);
    EXPECT_TRUE(game.server.parties.membersWith(leader.there()).empty());
    DungeonQueue_Enqueue any;
    any.roomId = leader.ask(bossOfToday()).roomId;
    // Only the leader is in the room. The answer says full and does not tell the blocked player
    // that he is blocked.
    EXPECT_EQ(pest.ask(any).result, DungeonQueue_Enqueue::ResultCode::RoomIsFull);
    leader.ask(openMatch());
    Competition::CompetitionJoin join;
    join.roomId = matchRooms.of(game.server).of(leader.team->Id())->info.roomId;
    EXPECT_EQ(pest.refused(join), "match.sentaway");
}

TEST_F(SentAway, WhoIsBlockedComesToADungeonWhenHeIsInvitedSince) {
    using enum DungeonQueue_Enqueue::ResultCode;
    DungeonQueue_Enqueue join;
    join.roomId = leader.ask(bossOfToday()).roomId;
    DungeonRoomInvite invite;
    invite.roomId = join.roomId;
    invite.invitee = pest.team->Id();
    // The invitation comes before the block, and the block must win over it. Only an invitation
    // given after the block counts.
    EXPECT_EQ(leader.ask(invite).result, DungeonRoomInvite::ResultCode::Success);
    BlockUserAdd block;
    block.teamId = pest.team->Id();
    leader.ask(block);
    EXPECT_EQ(pest.ask(join).result, RoomIsFull) << "the invitation is from before";
    skipSeconds(31); // or he is asked too often
    EXPECT_EQ(leader.ask(invite).result, DungeonRoomInvite::ResultCode::Success);
    EXPECT_EQ(pest.ask(join).result, Success);

    TestPlayer next(game, "Next", "Crusader", 30);
    next.ask(join);
    // The message still names the pest, so now this player has blocked him, too.
    next.ask(block);
    // The pest has to leave before the leader does. He entered before the other guest and would
    // otherwise take over the room himself.
    tell(pest, DungeonQueue_Dequeue());
    tell(leader, DungeonQueue_Dequeue());
    EXPECT_EQ(pest.ask(join).result, RoomIsFull) << "the last leader has invited him, not this one";
}

// He would keep a party open to all, and the player would find him there.
TEST_F(SentAway, WhoLooksForCompanyFindsNobodyWhomHeHasBlocked) {
    TestPlayer seeker(game, "Seeker", "Crusader", 30);
    const DungeonRoomCreate create = bossOfToday();
    PartyCreate party;
    party.option = PartyCreate::Option::Public;
    DungeonQueue_Enqueue any;
    any.dungeonId = create.dungeonId;
    tell(leader, party);
    leader.ask(create);
    party.option = PartyCreate::Option::AutoJoin;
    // He is a plain member of the leader's party and room, so a search has to look at all members
    // and not only at who leads.
    tell(pest, party); // who leads neither
    pest.ask(any);
    // Searches once for a party and once for a room, and leaves both again so that each call
    // starts from the same state. Both searches must agree. Two others in the party are the leader
    // and the pest.
    const auto isWith = [&] {
        tell(seeker, party);
        const bool found = seeker.ask(any).result == DungeonQueue_Enqueue::ResultCode::Success;
        const bool isInParty = game.server.parties.membersWith(seeker.there()).size() == 2;
        EXPECT_EQ(found, isInParty);
        tell(seeker, PartyLeave());
        tell(seeker, DungeonQueue_Dequeue());
        return found || isInParty;
    };
    // The block works in both directions: first the seeker has blocked the pest, then the pest the
    // seeker. It is written straight into the record and removed again before the next turn.
    for (TestPlayer* const each : {&seeker, &pest}) {
        const TestPlayer& other = each == &pest ? seeker : pest;
        each->theirs().blockUserInfo.Add(other.team->Id(), other.team->Name());
        EXPECT_FALSE(isWith()) << each->team->Name().get();
        each->theirs().blockUserInfo.Remove(other.team->Id());
    }
    // Without a block the same search succeeds, so nothing else kept them apart.
    EXPECT_TRUE(isWith());
}

TEST_F(SentAway, WhoIsBlockedDoesNotFindThePlayer) {
    GetPlayerLocation where;
    where.teamId = leader.team->Id();
    EXPECT_TRUE(pest.ask(where).connected);
    BlockUserAdd block;
    block.teamId = pest.team->Id();
    leader.ask(block);
    // He gets an answer as if the player were offline, and no hint that he is blocked.
    EXPECT_FALSE(pest.ask(where).connected);
}

// One player invites another again and again, each time to a new room.
TEST_F(SentAway, InvitationsHaveTheirPace) {
    const Heard<DungeonRoomInvite::Notify> asked(leader.client);
    DungeonRoomInvite invite;
    invite.invitee = leader.team->Id();
    // Fifteen invitations to fifteen different rooms, of which ten arrive. The count goes by the
    // player who is asked and not by the room.
    for (int i = 0; i < 15; ++i) {
        invite.roomId = pest.ask(bossOfToday()).roomId;
        // From some turn on this is refused, and the text does not matter here. What counts is how
        // many notices the leader gets.
        pest.refused(invite);
        // He must leave his room, or the next turn could not open a new one.
        pest.ask(DungeonQueue_Dequeue());
    }
    EXPECT_EQ(asked.all.size(), 10u);
}

// Players may invite only some others in a minute. Those who are busy do not count: of a whole guild most
// are.
TEST_F(SentAway, WhoIsBusyIsNotCounted) {
    TestPlayer busy(game, "Busy", "Crusader", 30);
    const TestPlayer free(game, "Free", "Crusader", 30);
    // Being in the pest's party is what makes him busy for the leader's invitations.
    joinParty(busy.there(), pest.there());
    PartyInvite toParty;
    toParty.targetId = busy.team->Id();
    // Twelve tries are more than the ten invitations that other tests here let through. If they
    // counted, the one to the free player below would be refused.
    for (int i = 0; i < 12; ++i) tell(leader, toParty);
    const Heard<PartyInvite::Notify> asked(free.client);
    toParty.targetId = free.team->Id();
    tell(leader, toParty);
    EXPECT_EQ(asked.all.size(), 1u);

    using enum DungeonRoomInvite::ResultCode;
    DungeonQueue_Enqueue toPest;
    toPest.roomId = pest.ask(bossOfToday()).roomId;
    busy.ask(toPest);
    DungeonRoomInvite toRoom;
    toRoom.roomId = leader.ask(bossOfToday()).roomId;
    toRoom.invitee = pest.team->Id();
    // The same for rooms: the pest has one of his own, so each of the twelve tries says Busy and
    // uses up nothing.
    for (int i = 0; i < 12; ++i) EXPECT_EQ(leader.ask(toRoom).result, Busy);
    toRoom.invitee = free.team->Id();
    EXPECT_EQ(leader.ask(toRoom).result, Success);
}

// Nobody invites all who play, or writes to them, one after the other.
TEST_F(SentAway, NobodyPestersEveryone) {
    pest.ask(openMatch());
    Mail_SendMsg letter;
    letter.title = letter.msg = "Cheap gold!";
    std::size_t asked = 0, written = 0;
    for (int i = 0; i < 12; ++i) {
        // A new player for each turn, so the limit that is met here is the sender's and not that
        // of one pair.
        const TestPlayer other(game, format("Other{0}", i), "Crusader");
        Competition::CompetitionInvite invite;
        invite.targetId = other.team->Id();
        letter.receiverName = other.team->Name();
        const Heard<Competition::CompetitionInvite::Notify> asks(other.client);
        tell(pest, invite);
        asked += asks.all.size();
        // Takes the invited player out again, so that a lack of places in the match cannot be what
        // stops the invitations.
        Competition::CompetitionLeave away;
        away.roomId = matchRooms.of(game.server).of(pest.team->Id())->info.roomId;
        away.teamId = other.team->Id();
        tell(pest, away);
        // A letter that is not refused counts as written. Letters and invitations have limits of
        // their own: ten of twelve get through for each.
        written += pest.refused(letter).empty() ? 1 : 0;
    }
    EXPECT_EQ(asked, 10u);
    EXPECT_EQ(written, 10u);
}

// Anybody can make beginners without end, so what they ask of a player is counted together.
TEST_F(SentAway, ACrowdOfBeginnersPestersNobody) {
    const Heard<PartyInvite::Notify> invited(leader.client);
    const Heard<FriendListAddNotify> asked(leader.client);
    // Eight guests with two requests each make 16, of which the leader sees ten. Both kinds go
    // into one sum, or he would have to bear the limit once for each.
    for (int i = 0; i < 8; ++i) {
        const TestPlayer guest(game, format("Guest{0}", i), "Crusader");
        PartyInvite invite;
        invite.targetId = leader.team->Id();
        tell(guest, invite);
        FriendListAddRequest friendship;
        friendship.friendId = leader.team->Id();
        tell(guest, friendship);
    }
    EXPECT_EQ(invited.all.size() + asked.all.size(), 10u);
    const TestPlayer late(game, "Late", "Crusader");
    const Heard<ServerError> told(late.client);
    FriendListAddRequest friendship;
    friendship.friendId = leader.team->Id();
    // His first request at all is refused, so it is the leader's limit that is met and not his
    // own. He is told why.
    tell(late, friendship);
    ASSERT_EQ(told.all.size(), 1u);
    EXPECT_EQ(told.all[0].msg, "friend.manyask") << "he has asked nobody else";
    PartyInvite invite;
    invite.targetId = leader.team->Id();
    // The pest is no beginner and does not fall under the common limit: his invitation is the
    // eleventh that arrives.
    tell(pest, invite);
    EXPECT_EQ(invited.all.size() + asked.all.size(), 11u) << "all others still reach him";
}

// A beginner who invites a player again and again, and withdraws it each time, takes no turns from others.
TEST_F(SentAway, OneBeginnerKeepsNoOtherAway) {
    const Heard<PartyInvite::Notify> invited(leader.client);
    const TestPlayer bore(game, "Bore", "Crusader"), newcomer(game, "Newcomer", "Crusader");
    PartyInvite invite;
    invite.targetId = leader.team->Id();
    PartyInviteCancel withdrawal;
    withdrawal.targetId = leader.team->Id();
    // Each invitation is withdrawn at once, so an open one cannot be what stops the next. Only
    // three of the ten reach the player.
    for (int i = 0; i < 10; ++i) {
        tell(bore, invite);
        tell(bore, withdrawal);
    }
    EXPECT_EQ(invited.all.size(), 3u);
    // The three of the first beginner leave room in the common limit, so another one still gets
    // through as the fourth.
    tell(newcomer, invite);
    EXPECT_EQ(invited.all.size(), 4u);
}

} // namespace
} // namespace game
