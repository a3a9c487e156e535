// How characters become friends, whoever asks for what.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/random/MersenneTwister.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/base/ServerError.h"
#include "messages/friends/Friends.h"
#include "messages/friends/SocialMembers.h"
#include "messages/growth/StrengthenItem.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/Teams.h"
#include "messages/system/CharacterMsgs.h"
#include "messages/system/SystemMsgNotify.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Friends.h"
#include "tests/support/Heard.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::SizeIs;

// Ann and Bob are the two sides of almost every case here. The helpers take the asker first and
// the other one second, so add(ann, bob) and add(bob, ann) are different steps: the second one
// accepts the first.
class ServerFriends : public testing::Test {
protected:
    // What the server answers to a request that has no reply.
    template <class Message>
    static std::string send(TestPlayer& player, uint64_t friendId) {
        Message message;
        message.friendId = friendId;
        // The listener has to exist before the request leaves, or an early answer would be missed.
        const Heard<ServerError> errors(player.client);
        NetMsgExtension::Request(message, player.client);
        // These frames carry the request to the server and a refusal back. Success has no answer
        // of its own, so an empty text means that no error came within them.
        TestEngine::frames(10);
        return errors.all.empty() ? "" : errors.all[0].msg.get();
    }
    static std::string add(TestPlayer& player, const TestPlayer& whom) {
        return send<FriendListAddRequest>(player, whom.team->Id());
    }
    static std::string end(TestPlayer& player, const TestPlayer& whom) {
        return send<FriendListRemoveRequest>(player, whom.team->Id());
    }
    // This reads the server's list of one side only. A pending request looks different from each
    // end: Requesting for who has asked, Requested for who may answer.
    static FriendType relation(const TestPlayer& player, const TestPlayer& whom) {
        return friends.of(player.there()).typeOf(whom.team->Id());
    }

    // Members are built in this order and destroyed in reverse: the players need the game, so it
    // must come before them and outlive them.
    TestEngine engine;
    TestGame game;
    TestPlayer ann{game, "Ann", "Crusader"}, bob{game, "Bob", "Crusader"};
};

TEST_F(ServerFriends, BothHaveToWantIt) {
    EXPECT_EQ(add(ann, bob), "");
    EXPECT_EQ(add(ann, bob), "friend.already") << "he does not accept by himself";
    EXPECT_EQ(relation(ann, bob), FriendType::Requesting);
    // There is no message for accepting. The same request in the other direction turns a pending
    // one into a friendship for both.
    EXPECT_EQ(add(bob, ann), "");
    EXPECT_EQ(relation(ann, bob), FriendType::Friend);
    EXPECT_EQ(relation(bob, ann), FriendType::Friend);

    SelectTeam again;
    again.teamId = ann.team->Id();
    ASSERT_THAT(ann.ask(again).friends.get(), SizeIs(1)) << "they are there at the next sign-in";

    EXPECT_EQ(end(bob, ann), "");
    // One side ends it for both, so a second attempt finds nothing, and Ann's own list has no
    // entry for Bob either.
    EXPECT_EQ(end(bob, ann), "friend.none");
    EXPECT_EQ(relation(ann, bob), FriendType::None);
}

// Clients ask for this once after each sign-in.
TEST_F(ServerFriends, WhoWasAwayHearsWhoHasAskedHim) {
    add(ann, bob);
    // It listens only from here on, so whatever reached Bob while Ann asked is not counted, and
    // the one wish below comes from his SocialMembers request.
    const Heard<FriendListAddNotify> wishes(bob.client);
    bob.ask(SocialMembers());
    ASSERT_THAT(wishes.all, SizeIs(1));
    EXPECT_EQ(wishes.all[0].friend_->id, ann.team->Id());
    bob.ask(SocialMembers());
    EXPECT_THAT(wishes.all, SizeIs(1)) << "he knows";
    // Bob's refusal removes the request that he knows of. Only then is Ann's next one new, and
    // worth telling again.
    end(bob, ann);
    add(ann, bob);
    // The second request may itself have told Bob something, so the count is taken after it and
    // only the growth is checked.
    const std::size_t before = wishes.all.size();
    bob.ask(SocialMembers());
    EXPECT_THAT(wishes.all, SizeIs(before + 1)) << "she has asked again";
}

// They have no names any more, and nobody could accept them.
TEST_F(ServerFriends, WhoComesBackFindsNobodyWhoIsGone) {
    TestPlayer cid(game, "Cid", "Crusader");
    // Ann ends up with both kinds of entry, Bob as a friend and Cid as someone who waits for her
    // answer. Neither may be left once the characters are deleted.
    add(ann, bob);
    add(bob, ann);
    add(cid, ann);
    for (TestPlayer* const each : {&bob, &cid}) {
        each->theirs().team.level = 30;
        DeleteTeam gone;
        gone.teamId = each->team->Id();
        each->ask(gone);
    }
    SelectTeam again;
    again.teamId = ann.team->Id();
    EXPECT_THAT(ann.ask(again).friends.get(), SizeIs(0));
}

// A player who is blocked would see in which field the other one is, and follow him.
TEST_F(ServerFriends, NobodyIsSeenByWhomHeHasBlocked) {
    add(ann, bob);
    add(bob, ann);
    EXPECT_THAT(bob.ask(SocialMembers()).data->members.get(), SizeIs(1));
    // The block stands in Ann's record, yet it changes what Bob is told: the lookup has to consult
    // the list of the person shown, not only that of the one who asks.
    ann.theirs().blockUserInfo.Add(bob.team->Id(), "Bob");
    EXPECT_THAT(bob.ask(SocialMembers()).data->members.get(), SizeIs(0));
}

// Bob's request would normally accept Ann's. Her later block comes first, and the refusal leaves
// her pending request as it was.
TEST_F(ServerFriends, NobodyGetsAFriendWhomHeHasBlockedSinceHeAsked) {
    add(ann, bob);
    ann.theirs().blockUserInfo.Add(bob.team->Id(), "Bob");
    EXPECT_EQ(add(bob, ann), "friend.notwanted");
    EXPECT_EQ(relation(ann, bob), FriendType::Requesting);
}

// Players see their cards, so it would be odd to hear that there is no such character.
TEST_F(ServerFriends, PeopleOfTheFirstGuildsTakeNoRequests) {
    // The master of this guild is known to the server although no test player stands behind him.
    // He refuses, whereas an unknown number such as 12345 is answered with "character.notfound".
    const uint64_t master = guilds.of(game.server).find("Wanderers")->info.masterId;
    EXPECT_EQ(send<FriendListAddRequest>(ann, master), "friend.notwanted");
}

// Each obstacle is removed before the next one is set up, so every refusal has a single cause.
TEST_F(ServerFriends, NobodyIsForcedOrFlooded) {
    EXPECT_EQ(add(ann, ann), "character.notfound");
    EXPECT_EQ(send<FriendListAddRequest>(ann, 12345), "character.notfound");
    bob.theirs().team.deletedTime = 1;
    EXPECT_EQ(add(ann, bob), "character.notfound") << "nobody could ever answer";
    bob.theirs().team.deletedTime = 0;
    bob.theirs().options.allowFriend = false;
    EXPECT_EQ(add(ann, bob), "friend.notwanted");
    bob.theirs().options.allowFriend = true;
    bob.theirs().blockUserInfo.Add(ann.team->Id(), "Ann");
    EXPECT_EQ(add(ann, bob), "friend.notwanted");
    bob.theirs().blockUserInfo.Remove(ann.team->Id());
    // The places are filled with entries of the default type. Requests of type Requested would
    // give way to a new one, as another test shows, and the list would not count as full.
    for (int32_t i = 0; i < Data::LoadedTable<GameParameters>().friend_.maxFriendNum; ++i) {
        friends.of(bob.there()).list.edit().push_back(std::make_shared<FriendInfo>());
    }
    // The same full list gives two answers: one for who asks its owner, another for the owner who
    // asks.
    EXPECT_EQ(add(ann, bob), "friend.hisfull");
    EXPECT_EQ(add(bob, ann), "friend.full");
}

TEST_F(ServerFriends, AFullListTakesNobodyWhoHasAskedBefore) {
    EXPECT_EQ(add(ann, bob), "");
    auto& list = friends.of(bob.there()).list.edit();
    // Ann's request is already the first entry, so this leaves as many others as the limit allows.
    // With a limit of 50 the list has 51 entries: her request and 50 more. After pop_back there
    // are 49 others, and she fits in.
    list.resize(static_cast<std::size_t>(Data::LoadedTable<GameParameters>().friend_.maxFriendNum) + 1);
    for (auto& each : list) {
        // Growing the list by resize adds null pointers, and these have to become real entries
        // before the server reads them.
        if (!each) each = std::make_shared<FriendInfo>();
    }
    EXPECT_EQ(add(bob, ann), "friend.full");
    EXPECT_EQ(relation(bob, ann), FriendType::Requested) << "he may answer later";
    list.pop_back();
    EXPECT_EQ(add(bob, ann), "");
}

// Who hears why it has ended, and how.
TEST_F(ServerFriends, ARequestEndsForBoth) {
    // Each call makes a new request from Ann to Bob, listens, and lets one of them end it. The
    // pair holds what Ann hears, then what Bob hears; at(0) throws if either hears nothing.
    const auto ends = [&](TestPlayer& by, const TestPlayer& whom) {
        add(ann, bob);
        const Heard<FriendListRemoveNotify> ann_(ann.client), bob_(bob.client);
        end(by, whom);
        return std::pair(ann_.all.at(0).eventType, bob_.all.at(0).eventType);
    };
    EXPECT_EQ(ends(ann, bob), std::pair(FriendEventType::None, FriendEventType::Cancel));
    EXPECT_EQ(ends(bob, ann), std::pair(FriendEventType::Me, FriendEventType::Other));
}

// Ann would read that she has refused Bob.
TEST_F(ServerFriends, WhoseOldRequestMakesRoomForAnotherReadsThatItIsRefused) {
    add(ann, bob);
    auto& list = friends.of(bob.there()).list.edit();
    // Counting starts at 1 because Ann's request already takes a place. It is also the oldest, so
    // it is the one that goes when Cid asks.
    for (int32_t i = 1; i < Data::LoadedTable<GameParameters>().friend_.maxFriendNum; ++i) {
        list.push_back(std::make_shared<FriendInfo>());
        list.back()->type = FriendType::Requested;
    }
    const Heard<FriendListRemoveNotify> heard(ann.client);
    TestPlayer cid(game, "Cid", "Crusader");
    EXPECT_EQ(add(cid, bob), "");
    ASSERT_THAT(heard.all, SizeIs(1));
    // This is the same event that Ann gets when Bob refuses her himself.
    EXPECT_EQ(heard.all[0].eventType, FriendEventType::Me);
}

TEST_F(ServerFriends, NobodyIsAskedWithoutEnd) {
    TestPlayer known(game, "Known", "Crusader", 5); // beginners may ask less
    // Withdrawing a request does not give the attempt back: ten are allowed, and the eleventh is
    // refused although none is pending.
    for (int i = 0; i < 10; ++i) {
        ASSERT_EQ(add(known, bob), "") << i;
        end(known, bob);
    }
    EXPECT_EQ(add(known, bob), "friend.toooften");
    // The count belongs to who asks, so Bob is free to ask the very player who has used up his own
    // attempts.
    EXPECT_EQ(add(bob, known), "") << "he has asked nobody yet";
}

// Else two players would have the whole achievement by ending it and asking again.
TEST_F(ServerFriends, EachCountsOnce) {
    constexpr int32_t friendsMade = 6;
    // The second round makes the same friendship anew and must leave the progress at 1. Only
    // another person, Mira below, raises it to 2.
    for (int i = 0; i < 2; ++i) {
        ASSERT_EQ(add(ann, bob), "");
        ASSERT_EQ(add(bob, ann), "");
        ASSERT_EQ(end(bob, ann), "");
        EXPECT_EQ(bob.theirs().achievement.getProgress(friendsMade), 1) << i;
    }
    TestPlayer mira(game, "Mira", "Crusader");
    add(mira, bob);
    add(bob, mira);
    EXPECT_EQ(bob.theirs().achievement.getProgress(friendsMade), 2);
}

TEST_F(ServerFriends, RareThingsAreNewsForAll) {
    // Bob has no part in the strengthening, so what he hears was sent to others than the one who
    // did it.
    const Heard<SystemMsgNotify> heard(bob.client);
    Inventory& bag = ann.theirs().inventory;
    const auto sword = makeItem("WornSword_C", 777);
    bag.addItem(sword);
    ann.theirs().team.gold = 1'000'000;
    StrengthenItem strengthen;
    strengthen.itemId = sword->Id;
    strengthen.stone = itemType("StrengthenStone_Weapon_01");
    bag.addMaterial(static_cast<int32_t>(strengthen.stone), 50);
    MersenneTwister::instance = MersenneTwister(3); // a failure may break the sword
    for (int i = 0; i < 50 && heard.all.empty(); ++i) {
        // Each attempt starts again from 6, so a success always gives 7, whatever the failures
        // before it did. The loop stops at the first news, which keeps the count at one.
        sword->strengthen = 6;
        ann.ask(strengthen);
    }
    ASSERT_THAT(heard.all, SizeIs(1));
    // A cast to a reference throws if the news is of another kind, so the test fails there instead
    // of reading wrong fields.
    const auto& news = dynamic_cast<const ItemStrengthen&>(*heard.all[0].msg);
    EXPECT_EQ(news.avt->teamName, "Ann");
    EXPECT_EQ(news.strengthen, 7);
}

} // namespace
} // namespace game
