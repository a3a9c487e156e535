// How players find others, become friends and invite them.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/net/stores/DataStore.h"
#include "client/net/stores/FriendList.h"
#include "client/net/stores/PartyManager.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/chat/ChatWindowMini.h"
#include "client/social/party/PartyWidget.h"
#include "client/social/users/ChatFindUserWidget.h"
#include "client/social/users/ChatUserTab.h"
#include "client/social/users/InviteWindow.h"
#include "client/social/users/UserListWidget.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/WindowManager.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "engine/ui/TextInput.h"
#include "messages/friends/Friends.h"
#include "messages/party/PartyInvitations.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildMemberInfo.h"
#include "server/GameServer.h"
#include "tests/support/Heard.h"
#include "tests/support/PressKey.h"
#include "tests/support/client/Neighbour.h"
#include "tests/support/client/TakenWays.h"
#include "tests/support/client/Told.h"
#include "tests/support/steps/TakeName.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::SizeIs;

// Two clients share one server: the player, whose windows are looked at, and Ann, who acts through
// messages. Each test starts with the chat window open at its list of users.
class UsersTest : public testing::Test {
protected:
    UsersTest() {
        play.client.click(play.ui().mainMenuWindow()->chatMini.made()->Btn_OpenChat);
        play.client.frames(2);
        choose(window().Btn_UserList);
    }
    ChatWindow& window() const { return *WindowManager::get<ChatWindow>(false); }
    // Ten frames give a question time to reach the server and the answer time to change the
    // window.
    void choose(Component* button) {
        play.client.click(button);
        play.client.frames(10);
    }
    // "Friends (1)"
    void open(SmartGrid& tabs, const std::string& list) {
        // The text of a tab includes its count, so opening "Friends (1)" also checks that exactly
        // one friend is counted. A wrong count is reported as a missing tab.
        for (SceneObject* const each : tabs.Objs()) {
            auto* const tab = each->get<ChatUserTab>();
            if (each->active() && tab->getText() == list) return choose(tab);
        }
        ADD_FAILURE() << "no " << list;
    }
    void open(const std::string& list) { open(*window().userTabGrid, list); }
    // The list must have a row, as the first one is used without a check.
    static UserListItem& first(const UserListWidget& list) {
        return *list.userGrid->getFirst()->get<UserListItem>();
    }
    UserListItem& first() { return first(*window().userListWidget); }
    void sayYes() { choose(MessageWindow::GetMessageWindow()->Btn_Yes); }
    template <class Message>
    void annSends(uint64_t Message::*field) {
        // The pointer to the field tells both the type of the message and where the player's id
        // goes. The message leaves from Ann's client, so the player learns of it through the
        // server.
        Message message;
        message.*field = play.player.team->Id();
        NetMsgExtension::Request(message, ann.hero.client);
        play.client.frames(10);
    }

    PlayedField play{"Village"};
    Neighbour ann{play, "Ann"};
    FriendList& friends = *Session::instance()->friendList;
};

TEST_F(UsersTest, WhoeverIsNearBecomesAFriend) {
    // Listening has to begin before the press, or the notice would be missed.
    Heard<FriendListAddNotify> heard(ann.hero.client);
    open("Nearby (1)");
    choose(first().Btn_addFriend);
    ASSERT_THAT(heard.all, SizeIs(1));
    EXPECT_EQ(heard.all[0].friend_->type, FriendType::Requested);
    // Her request meets his open one, and two requests that cross make a friendship.
    annSends(&FriendListAddRequest::friendId);
    open("Friends (1)");
    EXPECT_EQ(first().teamId(), ann.id());
    EXPECT_FALSE(first().Btn_addFriend->object()->active());

    Heard<FriendListRemoveNotify> left(ann.hero.client);
    choose(first().Btn_breakRelation);
    EXPECT_EQ(messageText(), "Remove Ann from your friends?");
    sayYes();
    open("Friends (0)");
    ASSERT_THAT(left.all, SizeIs(1));
    // She is told who left her, so the notice holds his id and not her own.
    EXPECT_EQ(left.all[0].friendId, play.player.team->Id());
}

TEST_F(UsersTest, WhoAsksHimIsAcceptedOrNot) {
    annSends(&FriendListAddRequest::friendId);
    WindowManager::open<ChatWindow>(false, std::string("Request")); // as its notice does
    play.client.frames(2);
    choose(first().Btn_breakRelation);
    sayYes();
    open("Requests (0)");
    // A refusal does not stop her from asking again.
    annSends(&FriendListAddRequest::friendId);
    open("Requests (1)");
    // Toasts of the steps before are dropped, so that the check at the end sees only what the two
    // taps cause.
    Toast::SkipToast();
    play.game.server.wire.lag = 75; // frames: 2.5 seconds
    // The second tap comes 1.5 seconds after the first, sooner than the lag of 2.5 seconds, so it
    // is made before the first answer can be there. The wait after the loop gives both answers
    // time to arrive.
    for (int32_t taps = 0; taps < 2; ++taps) {
        first().Btn_addFriend->clicked();
        play.client.wait(1.5f);
    }
    play.client.wait(3);
    EXPECT_EQ(friends.IsFriend(ann.id()), FriendType::Friend);
    EXPECT_EQ(toast(), "") << "the second one is no mistake";
}

TEST_F(UsersTest, WhoAcceptsWhileHeTakesHisRequestBackStaysAFriend) {
    open("Nearby (1)");
    choose(first().Btn_addFriend);
    open("Requests (1)");
    choose(first().Btn_breakRelation); // "Take back your request?"
    // She accepts while his question is still on the screen. His yes was meant for a request that
    // no longer exists, so it must not end the new friendship.
    annSends(&FriendListAddRequest::friendId);
    sayYes();
    EXPECT_EQ(friends.IsFriend(ann.id()), FriendType::Friend);
    open("Friends (1)");
}

TEST_F(UsersTest, IsFoundByName) {
    open("Recent (0)");
    choose(window().Btn_FindUser);
    // Counts from here on, so that the ways taken belong to this search.
    const TakenWays ways;
    ChatFindUserWidget& box = *window().findUser;
    ASSERT_TRUE(box.input->editing()) << "he can write at once";
    box.input->setText("Ann");
    choose(box.Btn_find);
    play.client.frames(20);
    WindowManager::getOverlay("OtherChrInfoWindow", false)->Close(); // what she tells of herself
    play.client.frames(2);
    open("Recent (1)");
    EXPECT_EQ(first().teamId(), ann.id());
    // The box is emptied after a search, ready for the next name.
    EXPECT_EQ(box.input->text(), "");
    EXPECT_THAT(ways.all, SizeIs(1)) << "the press on the button ended the edit, too";
}

TEST_F(UsersTest, IsFoundByTheSignThatOpenedTheBox) {
    choose(window().Btn_FindUser);
    const TakenWays ways;
    window().findUser->input->setText("Ann");
    // With a name in the box, the sign that opened it starts the search and closes the box. With
    // an empty box, as further down, it only opens and closes it.
    choose(window().Btn_FindUser);
    EXPECT_THAT(ways.all, SizeIs(1));
    EXPECT_FALSE(window().findUser->object()->active()) << "it has what it needs";
    play.client.frames(20);
    WindowManager::getOverlay("OtherChrInfoWindow", false)->Close();
    play.client.wait(1);
    choose(window().Btn_FindUser);
    EXPECT_TRUE(window().findUser->object()->active());
    choose(window().Btn_FindUser);
    EXPECT_FALSE(window().findUser->object()->active());
}

TEST_F(UsersTest, IsLookedForOnceMore) {
    int searches = 0;
    // The box stands alone here, with a callback that counts in place of a real search.
    ChatFindUserWidget& box =
        *Templates::make<ChatFindUserWidget>("Ui/Widgets/FindUser", WindowManager::instance()->object());
    box.SetCallback([&] { ++searches; });
    box.input->edit();
    box.input->setText("Nobody");
    pressKey(Key::enter);
    EXPECT_EQ(searches, 1);
    // The edit has ended with the enter key, so this press has to search by itself, though the
    // text is the same.
    play.client.click(box.Btn_find);
    EXPECT_EQ(searches, 2);
}

TEST_F(UsersTest, NeverMeetsHimself) {
    friends.AddRecents(play.player.team->Id());
    open("Recent (0)");
    EXPECT_THAT(friends.Recents(), SizeIs(0)) << "he would take the place of somebody else";
}

TEST_F(UsersTest, ComesIntoTheParty) {
    // Her open request gives her row the button to refuse it as well, so the row is as full as the
    // check of its width needs.
    annSends(&FriendListAddRequest::friendId);
    PartyManager::init();
    Heard<PartyInvite::Notify> heard(ann.hero.client);
    choose(window().Btn_Invite);
    auto& invitation = *WindowManager::getOverlay<InviteWindow>(false);
    open(*invitation.userTabGrid, "Nearby (1)");
    const UserListItem& row = first(*invitation.userListWidget);
    EXPECT_TRUE(row.Btn_breakRelation->object()->active());
    const Rect &name = Rect::of(*row.avatar->object()), &button = Rect::of(*row.Btn_showDetail->object());
    // Half a size from the centre is the edge. If the avatar has its centre at 100 and is 80 wide,
    // it ends at 140, and the button may not begin before that.
    EXPECT_GE(button.center().x - button.size().x / 2, name.center().x + name.size().x / 2)
        << "all have room";
    // The invite button stands out in the style "main" only as long as there is somebody to
    // invite.
    const auto urges = [&] { return row.Btn_invite->object()->need<Image>().style == "main"; };
    EXPECT_TRUE(urges());
    choose(row.Btn_invite);
    ASSERT_THAT(heard.all, SizeIs(1));
    PartyJoin join;
    // The id of the party is known to her only from the invitation.
    join.partyId = heard.all[0].partyId;
    ann.hero.ask(join);
    play.client.frames(10);
    EXPECT_TRUE(PartyManager::isMember(ann.id()));
    EXPECT_FALSE(urges()) << "she is there";
    // The party manager is shared by the tests, so the party is emptied for the next one.
    PartyManager::instance().SetMembers(0, PartyType::Field, {});
}

TEST_F(UsersTest, IsSpokenToInPlaceOfAnInvitation) {
    leadTo({.window = "FamilyWindow"});
    InviteWindow::Show(*play.ui().mainMenuWindow()->party.get());
    play.client.frames(10);
    auto& invitation = *WindowManager::getOverlay<InviteWindow>(false);
    open(*invitation.userTabGrid, "Nearby (1)");
    // The press is on the row itself, not on its invite button. It leads to a talk and closes the
    // invitation.
    choose(&first(*invitation.userListWidget));
    EXPECT_FALSE(invitation.isActive());
    choose(window().Btn_UserList); // nothing lies over it
}

// Blocked players stand beside requests. They ask for nothing more.
TEST_F(UsersTest, IsHeardAgain) {
    annSends(&FriendListAddRequest::friendId);
    BlockUserAdd block;
    block.teamId = ann.id();
    block.teamName = "Ann";
    play.player.ask(block);
    // The block was sent past the window, which has to be told to build its lists again.
    window().Invalidate();
    play.client.frames(2);
    // She has asked and is blocked, yet she counts once.
    open("Requests (1)");
    EXPECT_FALSE(first().Btn_addFriend->object()->active());
    choose(first().Btn_blockCencel);
    EXPECT_EQ(messageText(), "Unblock Ann?");
    sayYes();
    EXPECT_FALSE(UserListItem::BlockUserCheck(ann.id()));
    // Lifting the block leaves her request in place, so the count stays 1 and he can accept it
    // now.
    open("Requests (1)");
    choose(first().Btn_addFriend);
    play.player.ask(block);
    open("Friends (1)");
    EXPECT_FALSE(first().Btn_blockCencel->object()->active()) << "she stands beside the requests, too";
}

TEST_F(UsersTest, IsUnblockedByHerNewName) {
    BlockUserAdd block;
    // No name is sent along, so the one shown later cannot come from this message.
    block.teamId = ann.id();
    play.player.ask(block);
    takeName(ann.hero, "Annabel");
    play.client.wait(1);
    window().Invalidate();
    play.client.frames(2);
    open("Requests (1)");
    EXPECT_EQ(first().avatar->tmp_name->text, "Annabel");
    choose(first().Btn_blockCencel);
    EXPECT_EQ(messageText(), "Unblock Annabel?");
}

// The tab counts whom the list shows: nobody for a guild without a list of members, and for who only applies.
TEST_F(UsersTest, SeesTheOthersOfHisGuild) {
    using Grade = GuildSchema::MemberType;
    // The player's own grade goes into the session and the members into the data store, without
    // asking the server. The tab needs both, so the window is refreshed only after the two are
    // set.
    const auto joinedAs = [&](Grade own, const std::vector<std::pair<uint64_t, Grade>>& others) {
        GuildGetBasicInfo::Result info;
        info.guildInfo = std::make_shared<GuildSchema>();
        info.guildInfo->Id = 9;
        for (const auto& [id, grade] : others) {
            const auto member = std::make_shared<GuildMemberInfo>();
            member->teamId = id;
            member->memberType = static_cast<int32_t>(grade);
            info.members.edit().push_back(member);
        }
        Session::instance()->guildJoinState =
            std::make_shared<GuildJoinStateSchema>(*info.guildInfo, play.player.team->Id(), own);
        DataStore::instance().onGuildInfo(info);
        window().Invalidate();
        play.client.frames(2);
    };
    const uint64_t own = play.player.team->Id();
    joinedAs(Grade::Member, {});
    open("Guild (0)");
    // Of the three, the player himself and 77, who is still waiting, are left out, so only Ann is
    // counted.
    joinedAs(Grade::Member, {{own, Grade::Member}, {ann.id(), Grade::Master}, {77, Grade::Waiting}});
    open("Guild (1)");
    EXPECT_EQ(first().teamId(), ann.id());
    // The list has two full members, but his own grade is Waiting, so he sees none.
    joinedAs(Grade::Waiting, {{ann.id(), Grade::Master}, {78, Grade::Member}});
    open("Guild (0)");
    // Session and store outlive the test, so the guild is taken out of both.
    Session::instance()->guildJoinState = nullptr;
    DataStore::Clear(0);
}

TEST_F(UsersTest, ListsGoOnAfterANewSignIn) {
    // The team is set a second time, as a new sign-in does. The request that follows must still
    // reach the lists, and the window is not refreshed by hand.
    Session::instance()->setTeamInfo(play.player.team, nullptr, nullptr, {}, nullptr);
    play.client.frames(3);
    annSends(&FriendListAddRequest::friendId);
    open("Requests (1)");
}

} // namespace
} // namespace game
