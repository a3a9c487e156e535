// Characters who play together, and what becomes of that when one of them is away.
#include <gtest/gtest.h>

#include "battle/monsters/Monster.h"
#include "core/ids/Uid.h"
#include "data/field/FieldTable.h"
#include "data/field/Relation.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/states/MonsterStateType.h"
#include "engine/loop/MachineSleep.h"
#include "messages/base/ServerError.h"
#include "messages/battle/Deaths.h"
#include "messages/dungeons/NormalDungeon.h"
#include "messages/party/Party.h"
#include "messages/party/PartyInvitations.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Strikes.h"
#include "server/running/WakeUp.h"
#include "server/subjects/social/Parties.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/steps/BossOfToday.h"
#include "tests/support/steps/JoinParty.h"

namespace game {
namespace {

using namespace NetMsg;

TEST(Parties, OfTwoShareTheirKills) {
    TestEngine engine;
    TestGame game;
    TestHero master(game, "Master", "Crusader", 30), friend_(game, "Friend", "DarkWizard");
    for (TestHero* const hero : {&master, &friend_}) hero->travel("WolfMeadow");
    Heard<PartyInvite::Notify> invited(friend_.client);
    Heard<PartyStateNotify> state(master.client);
    PartyInvite invite;
    invite.targetId = friend_.team->Id();
    NetMsgExtension::Request(invite, master.client);
    ASSERT_TRUE(TestPlayer::soon([&] { return invited.all.size() == 1; }));
    EXPECT_EQ(invited.all[0].invitorName, "Master");
    PartyJoin join;
    // An id that belongs to no invitation of his is answered as expired, and it must not use up
    // the real one, which is accepted right after.
    join.partyId = invited.all[0].partyId + 1;
    EXPECT_TRUE(friend_.ask(join).expired);
    join.partyId = invited.all[0].partyId;
    EXPECT_FALSE(friend_.ask(join).expired);
    // The master hears of the party twice: once when the friend is invited, and again when he has
    // joined and has a state.
    ASSERT_TRUE(TestPlayer::soon([&] { return state.all.size() == 2; }));
    EXPECT_EQ(state.all[0].members[1]->state, nullptr) << "only invited";
    EXPECT_TRUE(state.all[1].members[1]->state);
    // Units in the field learn of the party a little later than the players do, so the relation is
    // read after a short wait.
    TestHero::wait(0.5f);
    EXPECT_EQ(master.unit()->getRelation(master.battle->unit(friend_.team->Id())), Relation::Friend);

    Heard<RewardNotify> shared(friend_.client);
    Strikes::begin(friend_.there(), *friend_.there().unit(), *friend_.there().unit()->findSkill(0));
    master.fight(20);
    ASSERT_TRUE(TestPlayer::soon([&] { return !shared.all.empty(); }));
    EXPECT_EQ(shared.all[0].partyMemberUid, friend_.team->Id());
    EXPECT_FLOAT_EQ(shared.all[0].reward->exp->expRate, 0.2f) << "what he reads beside his master";
    // His client and the server have to agree on the total; a reward booked twice or not at all on
    // one side would show here.
    EXPECT_EQ(friend_.team->team.exp, friend_.theirs().team.exp);
    EXPECT_GT(friend_.team->team.exp, 0);

    Heard<PartyMemberLeaveNotify> left(master.client);
    NetMsgExtension::Request(PartyLeave(), friend_.client);
    // The friend's leaving leaves one member, who is taken out too. Hence the master hears two
    // departures, his own being one of them.
    EXPECT_TRUE(TestPlayer::soon([&] { return left.all.size() == 2; })) << "nobody is a party alone";
    TestHero::wait(0.5f);
    EXPECT_EQ(master.unit()->getRelation(master.battle->unit(friend_.team->Id())), Relation::Neutral);
}

TEST(Parties, SeeWhoCarriesTheFlagAndWhatHisEquipmentGives) {
    TestEngine engine;
    TestGame game;
    TestHero master(game, "Master", "Crusader", 30), friend_(game, "Friend", "DarkWizard");
    joinParty(friend_.there(), master.there());
    // It listens only after the party exists, and nobody asks for anything below: the server has
    // to send the news by itself when the flag and the equipment change.
    Heard<PartyMemberStateNotify> news(master.client);
    Monster& carrier = *friend_.there().unit();
    carrier.addLegacyState(1, MonsterStateType::FlagHolder, true, {}, 0, nullptr);
    // The test need not know which item has an effect or where it is worn: with every item of the
    // table strengthened, at least one buff has to be counted.
    for (const ItemData* const item : Data::ItemTable()->GetAll()) { // something strengthened in each place
        const auto worn = std::make_shared<ItemSchema>(Uid::genUnique(), friend_.team->Id());
        worn->type = item->GetIdNum();
        worn->strengthen = 1;
        carrier.getInfo()->items->push_back(worn);
    }
    ASSERT_TRUE(TestPlayer::soon([&] { return !news.all.empty(); }));
    EXPECT_EQ(news.all[0].teamId, friend_.team->Id());
    EXPECT_TRUE(news.all[0].state->flagHolder());
    EXPECT_GT(news.all[0].state->buffs, 0);
}

// On a slow line he declines a second friend's invitation, or hears that it was withdrawn, before he knows
// that he is in.
TEST(Parties, AreNotLeftByDecliningTooLate) {
    TestEngine engine;
    TestGame game;
    TestPlayer first(game, "First", "Crusader"), friend_(game, "Friend", "DarkWizard");
    joinParty(friend_.there(), first.there());
    PartyLeave late;
    // With an id the message declines the invitation to that party; without one it means leaving
    // the party he is in. The first has to be ignored once he is a member, and the second below
    // works.
    late.partyId = game.server.parties.idFor(first.there());
    NetMsgExtension::Request(late, friend_.client);
    TestEngine::wait(1);
    // The list holds the other members without the one it is asked for, so 1 stands for a party of
    // two.
    EXPECT_EQ(game.server.parties.membersWith(first.there()).size(), 1u);
    NetMsgExtension::Request(PartyLeave(), friend_.client);
    TestEngine::wait(1);
    EXPECT_TRUE(game.server.parties.membersWith(first.there()).empty());
}

// A player in the dungeon asks his friends for help from in there.
TEST(Parties, MeetWhoHasGoneToTheDungeonAlone) {
    TestEngine engine;
    TestGame game;
    TestPlayer first(game, "First", "Crusader", 20), friend_(game, "Friend", "DarkWizard", 20);
    NormalDungeon_StartBattle way;
    way.dungeonId = "OldMine";
    // First starts the dungeon before there is a party. The friend who joins later has to be led
    // into this running battle and not into a new one.
    first.ask(way);
    first.ask(EnterBattleState());
    joinParty(friend_.there(), first.there());
    friend_.ask(way);
    friend_.ask(EnterBattleState());
    EXPECT_EQ(friend_.there().battle, first.there().battle);
    const TestPlayer stranger(game, "Stranger", "Crusader", 20);
    const Heard<ServerError> why(stranger.client);
    PartyInvite invite;
    invite.targetId = friend_.team->Id();
    NetMsgExtension::Request(invite, stranger.client);
    ASSERT_TRUE(TestPlayer::soon([&] { return !why.all.empty(); }));
    // The inviting client hears why: the friend already has a party with someone else in it.
    EXPECT_EQ(why.all[0].msg, "party.hisparty");
}

// He has invited others before, and had a party by that.
TEST(Parties, MeetWhoHasLeftHisOwnForTheirsInTheDungeon) {
    TestEngine engine;
    TestGame game;
    TestPlayer first(game, "First", "Crusader", 20), friend_(game, "Friend", "DarkWizard", 20);
    const TestPlayer invited(game, "Invited", "Crusader");
    // Inviting gives First a party of his own, even though nobody has accepted yet.
    game.server.parties.invite(first.there(), invited.there());
    NormalDungeon_StartBattle way;
    way.dungeonId = "OldMine";
    first.ask(way);
    first.ask(EnterBattleState());
    // First now gives up that party for his friend's while his battle goes on. The friend asks for
    // the same dungeon and must find that battle through the party that First has changed to.
    joinParty(first.there(), friend_.there());
    friend_.ask(way);
    friend_.ask(EnterBattleState());
    EXPECT_EQ(friend_.there().battle, first.there().battle);
}

// Friends who meet invite each other all at the same time.
TEST(Parties, KeepNobodyWhoIsAloneInHisOwn) {
    TestEngine engine;
    TestGame game;
    const TestPlayer ann(game, "Ann", "Crusader"), bob(game, "Bob", "Crusader"), cat(game, "Cat", "Crusader");
    Parties& parties = game.server.parties;
    parties.create(bob.there(), PartyCreate::Option::Private);
    parties.invite(ann.there(), bob.there());
    parties.invite(bob.there(), cat.there());
    // Now the invitations form a ring: Ann to Bob, Bob to Cat, Cat to Ann. Each has a party in
    // which he is alone, and this must not keep him from joining another.
    parties.invite(cat.there(), ann.there());
    // The id is read before Bob joins Ann, because his own party is gone afterwards and could not
    // be asked for.
    const uint64_t ofBob = parties.idFor(bob.there());
    EXPECT_TRUE(parties.join(bob.there(), parties.idFor(ann.there())));
    EXPECT_FALSE(parties.join(cat.there(), ofBob)) << "he has left it";
    joinParty(cat.there(), ann.there());
    // Cat has joined as well, so Ann sees two others and all three are together.
    EXPECT_EQ(parties.membersWith(ann.there()).size(), 2u);
    const TestPlayer dan(game, "Dan", "Crusader");
    // Cat's party now has other members, so inviting her fails, unlike before when she was alone
    // in hers.
    EXPECT_THROW(parties.invite(dan.there(), cat.there()), InvalidOperationException);
}

// Whoever comes back to his first lessons has his own: his friend's may be half over, and his client begins
// anew.
TEST(Parties, LearnEachForHimself) {
    TestEngine engine;
    TestGame game;
    TestPlayer ann(game, "Ann", "Crusader"), bob(game, "Bob", "Crusader");
    joinParty(bob.there(), ann.there());
    for (TestPlayer* const each : {&ann, &bob}) {
        each->theirs().team.savedFieldId = "FirstSteps";
        // The id has to be kept first: the next line takes the account away from the player, and
        // the one who comes back signs in with it.
        const uint64_t account = each->there().account->id;
        each->there().setAccount(nullptr);
        const TestPlayer back(game, each->team->Name().get(), "Crusader", 1, account);
        // The room bears his own id, so the two are apart although they are still in one party.
        EXPECT_EQ(back.there().room, each->team->Id());
    }
}

// A lost line declines no invitation: the player is asked again when he is back.
TEST(Parties, InviteAgainWhoHasLostHisLine) {
    TestEngine engine;
    TestGame game;
    const TestPlayer master(game, "Master", "Crusader");
    const Heard<PartyInviteRejectUser::Notify> declined(master.client);
    {
        // The account number is given so that the player built after the block is the same
        // character with a new line. Otherwise he would be a stranger without an invitation.
        const TestPlayer before(game, "Friend", "DarkWizard", 1, 9001);
        game.server.parties.invite(master.there(), before.there());
        before.client.Disconnect(DisconnectType::Graceful);
        // The server notices a lost line only after a while. It has to have let go of him before
        // he signs in again, so the test waits until the master is the only one left.
        ASSERT_TRUE(TestPlayer::soon([&] { return game.server.players.size() == 1; }));
    }
    TestPlayer friend_(game, "Friend", "DarkWizard", 1, 9001);
    const Heard<PartyInvite::Notify> invited(friend_.client);
    // Entering the field is what brings the invitation back, so the listener is set up before it.
    friend_.ask(EnterBattleState());
    EXPECT_TRUE(TestPlayer::soon([&] { return !invited.all.empty(); }));
    // The master has listened since before the line broke, so this covers the loss as well as the
    // return.
    EXPECT_TRUE(declined.all.empty());
}

// So it is with an invitation to the room before a boss.
TEST(Parties, InviteAgainToADungeon) {
    TestEngine engine;
    TestGame game;
    TestHero leader(game, "Leader", "Crusader", 20);
    const DungeonRoomCreate create = bossOfToday();
    DungeonRoomInvite invite;
    invite.roomId = leader.ask(create).roomId;
    {
        const TestHero before(game, "Friend", "DarkWizard", 20, 9001);
        invite.invitee = before.team->Id();
        EXPECT_EQ(leader.ask(invite).result, DungeonRoomInvite::ResultCode::Success);
        before.client.Disconnect(DisconnectType::Graceful);
        ASSERT_TRUE(TestPlayer::soon([&] { return game.server.players.size() == 1; }));
    }
    TestPlayer friend_(game, "Friend", "DarkWizard", 20, 9001);
    const Heard<DungeonRoomInvite::Notify> invited(friend_.client);
    friend_.ask(EnterBattleState());
    EXPECT_TRUE(TestPlayer::soon([&] { return !invited.all.empty(); }));

    friend_.client.Disconnect(DisconnectType::Graceful);
    ASSERT_TRUE(TestPlayer::soon([&] { return game.server.players.size() == 1; }));
    skipSeconds(61); // that one is over
    const TestHero later(game, "Friend", "DarkWizard", 20, 9001);
    const Heard<DungeonRoomInvite::Notify> next(later.client);
    // The earlier invitation no longer stands in the way, so the leader can ask the same character
    // again.
    EXPECT_EQ(leader.ask(invite).result, DungeonRoomInvite::ResultCode::Success);
    TestHero::wait(1);
    // Exactly one may arrive: a second one would be the expired invitation, sent once more.
    EXPECT_EQ(next.all.size(), 1u);
}

// An invitation also outlives a lost line of the player who has sent it.
TEST(Parties, InviteAgainWhenTheLineOfWhoHasInvitedIsBack) {
    TestEngine engine;
    TestGame game;
    Parties& parties = game.server.parties;
    TestPlayer friend_(game, "Friend", "DarkWizard");
    friend_.ask(EnterBattleState());
    {
        const TestPlayer before(game, "Master", "Crusader", 1, 9001);
        parties.invite(before.there(), friend_.there());
        before.client.Disconnect(DisconnectType::Graceful);
        ASSERT_TRUE(TestPlayer::soon([&] { return game.server.players.size() == 1; }));
    }
    // A new listener hears nothing of the first invitation, so what it gets was sent after the
    // master came back.
    const Heard<PartyInvite::Notify> invited(friend_.client);
    TestPlayer master(game, "Master", "Crusader", 1, 9001);
    // His party has kept its number and him as its only member while he was away. Without that,
    // the repeated invitation would lead nowhere.
    EXPECT_EQ(parties.idFor(master.there()), master.team->Id()) << "a party of one";
    master.ask(EnterBattleState());
    ASSERT_TRUE(TestPlayer::soon([&] { return !invited.all.empty(); }));
    EXPECT_TRUE(parties.join(friend_.there(), invited.all[0].partyId));
}

// Two have invited him. The first is now in a party whose master has sent him away.
TEST(Parties, InviteAgainAlsoWhenAnotherMayNot) {
    TestEngine engine;
    TestGame game;
    Parties& parties = game.server.parties;
    const TestPlayer keeper(game, "Keeper", "Crusader"), master(game, "Master", "Crusader"),
        other(game, "Other", "Crusader");
    {
        const TestPlayer before(game, "Friend", "DarkWizard", 1, 9001);
        parties.create(keeper.there(), PartyCreate::Option::Private);
        joinParty(before.there(), keeper.there());
        // The friend joins the keeper's party and is sent out of it, so from now on he may not
        // enter it again.
        parties.ban(keeper.there(), before.team->Id());
        // Both have parties of their own at this time, and both invitations are good ones.
        for (const TestPlayer* const by : {&master, &other}) parties.invite(by->there(), before.there());
        before.client.Disconnect(DisconnectType::Graceful);
        // Three remain: the keeper, the master and the other one.
        ASSERT_TRUE(TestPlayer::soon([&] { return game.server.players.size() == 3; }));
    }
    // This turns one of the two invitations into one for the keeper's party, which the friend may
    // not enter. It must not stop the remaining one from being repeated.
    joinParty(other.there(), keeper.there());
    TestPlayer friend_(game, "Friend", "DarkWizard", 1, 9001);
    const Heard<PartyInvite::Notify> invited(friend_.client);
    friend_.ask(EnterBattleState());
    ASSERT_TRUE(TestPlayer::soon([&] { return !invited.all.empty(); }));
    EXPECT_EQ(invited.all[0].invitor, master.team->Id());
}

// For minutes, as when its machine was copied, or has slept: all have lost their lines by then.
TEST(Parties, GoOnWhenTheServerHasStoodStill) {
    const TestEngine engine;
    TestGame game;
    double slept = 0;
    // The lambda reads the variable anew at each call, so the test decides how long the machine
    // seems to have slept.
    MachineSleep sleep([&] { return slept; });
    // The first round is the comparison: the party is made, the lines are lost and both come back.
    // The second joins nobody, so it finds the party of the first round again, this time after 200
    // seconds of standstill.
    for (const bool sleeps : {false, true}) {
        {
            TestHero ann(game, "Ann", "Crusader", 9, 1), bob(game, "Bob", "Crusader", 9, 2);
            if (!sleeps) joinParty(bob.there(), ann.there());
            slept = sleeps ? 200 : 0;
            makeUp(game.server, sleep, [](double) {}); // it goes by that of the frames here
            // The server is told of the same 200 seconds that the sleep reports, while both
            // players are still there. Their lines end with the block.
            if (!sleeps) goOn(game.server, 200);
        }
        const TestHero ann(game, "Ann", "Crusader", 9, 1), bob(game, "Bob", "Crusader", 9, 2);
        // Both have signed in anew, so the list has to hold Bob's present player and not the one
        // from before.
        EXPECT_EQ(game.server.parties.membersWith(ann.there()), std::vector{&bob.there()}) << sleeps;
    }
}

TEST(Parties, GoOnWhenTheServerHasRestarted) {
    TestEngine engine;
    // The folder is declared outside the block, so it outlives the first game and the second one
    // can read what was kept there.
    const TempFolder folder;
    {
        TestGame game(folder.path);
        TestPlayer friend_(game, "Friend", "DarkWizard", 1, 9001),
            master(game, "Master", "Crusader", 1, 9002);
        joinParty(friend_.there(), master.there());
    }
    TestGame game(folder.path);
    const TestPlayer friend_(game, "Friend", "DarkWizard", 1, 9001);
    // Members who are not signed in are left out here, so the friend seems alone although the
    // party still exists.
    EXPECT_TRUE(game.server.parties.membersWith(friend_.there()).empty());
    Heard<PartyStateNotify> party(friend_.client);
    const TestPlayer master(game, "Master", "Crusader", 1, 9002);
    // The listener is there before the master signs in, as it is his return that makes the server
    // send the party to the friend.
    ASSERT_TRUE(TestPlayer::soon([&] { return !party.all.empty(); }));
    ASSERT_EQ(party.all[0].members.size(), 2u);
    // The first place belongs to the leader. The friend was back earlier, so the order of signing
    // in has not decided it.
    EXPECT_EQ(party.all[0].members[0]->teamId, master.team->Id()) << "still leads it";
}

} // namespace
} // namespace game
