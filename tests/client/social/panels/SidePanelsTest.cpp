// Friends and united guilds, beside the field.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/app/sound/SoundPlayer.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/DataStore.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/panels/SocialWidget.h"
#include "client/social/panels/UnionWidget.h"
#include "client/social/users/UserListItem.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/WindowManager.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "core/generic/EventLink.h"
#include "engine/animation/Tween.h"
#include "messages/character/Profile.h"
#include "messages/friends/Friends.h"
#include "messages/guildbattles/GuildUnions.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/client/Neighbour.h"
#include "tests/support/steps/TakeName.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::ElementsAre;
using testing::IsEmpty;

// Puts the player and Ann into one field, with the player's client running. The constructor body
// runs once play and ann exist, and the destructor body runs while they still do, so
// DataStore::init() is called with the client alive both times. The store is reached through a
// static instance and not through play, hence the calls around each test.
class SidePanelsTest : public testing::Test {
protected:
    SidePanelsTest() { DataStore::init(); }
    ~SidePanelsTest() override { DataStore::init(); }

    MainMenuWindow& menu() { return *play.ui().mainMenuWindow(); }
    void click(Component* control) {
        play.client.click(control);
        // The frames let the panel react and lay itself out, so a test may check right after a
        // click.
        play.client.frames(30);
    }
    // Sends Ann to another field. There are two fields then, and one client that is seen.
    void travel(const char* field) {
        ann.hero.travel(field);
        // Instance is one static pointer for the whole process. It is set to the player's client
        // before the frames run, since the checks that follow read the player's widgets.
        GameClient::Instance = &play.player.client;
        play.client.frames(30);
    }

    PlayedField play{"Village"};
    // Declared after play, which it is given, so it is also destroyed first.
    Neighbour ann{play, "Ann"};
};

class SocialWidgetTest : public SidePanelsTest {
protected:
    // Each of these tests therefore begins with the news of a friend, and a card for it. Tests
    // that count cards have to wait until that first one has gone.
    SocialWidgetTest() { ann.befriend(); }
    SocialWidget& panel() { return *menu().socialWidget.made(); }
    // Gives the ids that the chosen tab shows, in the order of the grid. It runs a few frames
    // first, so a change just made can reach the grid. Objects of the grid that are not active are
    // left out, as they show nobody.
    std::vector<uint64_t> listed() {
        play.client.frames(5);
        std::vector<uint64_t> ids;
        for (SceneObject* const each : panel().smartGrid->Objs()) {
            if (each->active()) ids.push_back(each->get<UserListItem>()->teamId());
        }
        return ids;
    }
    // Cards of friends who have just come.
    int cards() {
        int count = 0;
        for (auto* const each : panel().notifier->object()->allInTree<UserListItem>())
            count += each->object()->active();
        return count;
    }
};

TEST_F(SocialWidgetTest, ListsFriendsWhoAreHereAndElsewhere) {
    EXPECT_TRUE(play.client.until([&] { return cards() == 1; }, 3)) << "she has just become a friend";
    EXPECT_TRUE(play.client.until([&] { return cards() == 0; }, 5));

    click(menu().tabSocial);
    EXPECT_TRUE(menu().tabSocial->selected());
    EXPECT_THAT(listed(), ElementsAre(ann.id()));
    // A friend is in just one of the two lists. When Ann leaves the field, her id goes from the
    // first tab to the other one, and on her return it goes back, so the other tab is empty then.
    travel("WolfMeadow");
    EXPECT_THAT(listed(), IsEmpty());
    click(panel().otherTab);
    EXPECT_THAT(listed(), ElementsAre(ann.id()));
    travel("Village");
    EXPECT_THAT(listed(), IsEmpty());
    // Coming back into the player's field is announced like a new friendship.
    EXPECT_TRUE(play.client.until([&] { return cards() == 1; }, 3));
    // A tap on the tab that is already selected closes the panel. The next tap opens it at the
    // first list, although the other one was chosen last.
    click(menu().tabSocial);
    EXPECT_FALSE(menu().tabSocial->selected());
    click(menu().tabSocial);
    EXPECT_THAT(listed(), ElementsAre(ann.id())) << "it opens with those who are here";
    click(panel().smartGrid->getFirst()->get<UserListItem>());
    EXPECT_TRUE(ChatWindow::isFullOpened()) << "to whisper with her";
}

TEST_F(SocialWidgetTest, SeesTheNewNameOfAFriendElsewhere) {
    travel("WolfMeadow");
    click(menu().tabSocial);
    click(panel().otherTab);
    // Polls, because the name reaches the row only after the news has come to the client. The
    // first row is read without a check, so the chosen tab must list somebody; here that can only
    // be Ann.
    const auto isCalled = [&](const char* name) {
        return play.client.until(
            [&] {
                return panel().smartGrid->getFirst()->get<UserListItem>()->avatar->tmp_name->text == name;
            },
            3);
    };
    // The old name has to be in the row first. Otherwise the new one could come from filling the
    // row for the first time, and not from a change of a row already shown.
    ASSERT_TRUE(isCalled("Ann"));
    takeName(ann.hero, "Annabel");
    EXPECT_TRUE(isCalled("Annabel"));
}

// Who she is was told only when she had left.
TEST_F(SocialWidgetTest, AnnouncesNobodyWhoHasGoneAgain) {
    ASSERT_TRUE(play.client.until([&] { return cards() == 0; }, 9));
    travel("WolfMeadow");
    // Without a stored card the client has to ask who she is when she returns. The handler below
    // counts that question and gives no reply, which leaves it open until the test pushes one by
    // hand.
    AvatarManager::Remove(ann.id());
    int asked = 0;
    play.game.server.wire.answer<GetAvatarGuild>([&](const GetAvatarGuild&) {
        ++asked;
        return nullptr;
    });
    travel("Village");
    ASSERT_TRUE(play.client.until([&] { return asked > 0; }, 3));
    travel("WolfMeadow");
    play.client.frames(2 * 30);
    GetAvatarGuild::Result late;
    late.teamId = ann.id();
    late.avatar = ann.hero.team->getAvatar();
    // Her data comes by the player's connection when she is already in the other field. It may be
    // stored, but no card may appear for it.
    play.player.there().push(late);
    play.client.frames(5);
    EXPECT_EQ(cards(), 0);
}

// The guild's list and all cards would show her as offline.
TEST_F(SocialWidgetTest, WhoIsNoFriendAnyMoreIsStillOnline) {
    click(menu().tabSocial);
    ASSERT_TRUE(play.client.until([&] { return listed() == std::vector{ann.id()}; }, 3));
    // True only if Get calls back at once, with a card that is not null and says online. Otherwise
    // it is false, and until tries again in a later frame.
    const auto isOnline = [&] {
        bool online = false;
        AvatarManager::Get(ann.id(), &panel(),
                           [&](uint64_t, const AvatarManager::Card& card) { online = card && card->online; });
        return online;
    };
    ASSERT_TRUE(play.client.until(isOnline, 3));
    // Ann ends the friendship, so the request goes out from her client and names the player. The
    // player's client learns of it from the server.
    FriendListRemoveRequest request;
    request.friendId = play.player.team->Id();
    NetMsgExtension::Request(request, ann.hero.client);
    play.client.frames(3 * 30);
    EXPECT_THAT(listed(), IsEmpty());
    EXPECT_TRUE(isOnline());
}

// All movements in the whole client would jump to their end.
TEST_F(SocialWidgetTest, HidingItEndsNothingElse) {
    bool isOver = false;
    auto* const arrow = SceneObject::create("arrow", play.client.canvas());
    // The movement lasts far longer than the frames run here. It can be over by then only if
    // hiding the panel ends movements that belong to others.
    Tween::move(arrow, {100, 0, 0}, 60, {.onEnd = [&] { isOver = true; }});
    click(menu().tabSocial);
    panel().object()->setActive(false);
    play.client.frames(2);
    EXPECT_FALSE(isOver);
    panel().object()->setActive(true);
    // The panel was hidden soon after it began to open. It must still have its full height when it
    // is shown again, and not the one it had on the way.
    EXPECT_GT(Rect::of(*panel().object()).size().y, 200);
}

// What the client knows of her is old, and the news of her follows: that is one arrival.
TEST_F(SocialWidgetTest, AnnouncesAFriendOnce) {
    play.client.until([&] { return cards() == 0; }, 5);
    travel("WolfMeadow");
    Object reader;
    AvatarManager::Card old;
    AvatarManager::Get(ann.id(), &reader, [&](uint64_t, const AvatarManager::Card& card) { old = card; });
    // The card stays null until the callback has run. It is needed below, where it is put back as
    // what the client knows.
    ASSERT_TRUE(play.client.until([&] { return old != nullptr; }, 3));
    AvatarManager::UpdateAvatar(old, 0);
    int sounds = 0;
    // Counts for as long as the link lives, which is to the end of the test. The comparison adds 1
    // for the sound of a friend's arrival and 0 for others.
    const EventLink hearing(SoundPlayer::sfxWanted,
                            [&](const std::string& sound) { sounds += sound == "friend_notification"; });
    travel("Village");
    EXPECT_TRUE(play.client.until([&] { return cards() == 1; }, 3));
    // Leaves time for a second announcement after the first card, which the count would then show.
    play.client.frames(30);
    EXPECT_EQ(sounds, 1);
}

class UnionWidgetTest : public SidePanelsTest {
protected:
    // Makes the player a member of guild 7, united with 8 and 9. The records are written straight
    // into the client's stores. The handler is set before the menu is refreshed, so no request can
    // come before it.
    UnionWidgetTest() {
        GuildSchema own;
        own.Id = 7;
        Session::instance()->guildJoinState =
            std::make_shared<GuildJoinStateSchema>(own, play.player.team->Id(), GuildMemberType::Member);
        for (const uint64_t other : {8, 9}) unite(other);
        answer();
        menu().Invalidate();
        play.client.frames(3);
    }
    // Notes how many guilds each request names, and knows only guild 8. A first request for 8 and
    // 9 adds a 2 to asked and brings back the Owls; 9 stays unknown, so a later request for it
    // alone adds a 1.
    void answer() {
        play.game.server.wire.answer<GuildUnionReuqestInfo>([this](const GuildUnionReuqestInfo& request) {
            asked.push_back(request.guildIds.size());
            auto reply = std::make_shared<GuildUnionReuqestInfo::Result>(&request);
            auto guild = std::make_shared<GuildSchema>(); // the other one no longer exists
            guild->Id = 8;
            guild->guildName = "Owls";
            reply->guilds.edit().push_back(guild);
            return reply;
        });
    }
    static void unite(uint64_t guildId) {
        auto row = std::make_shared<GuildUnionSchema>();
        // The key differs for each guild: 108 for guild 8 and 109 for guild 9. With one key the
        // second row would replace the first.
        row->unionUid = 100 + guildId;
        row->fromGuildId = 7;
        row->toGuildId = guildId;
        row->UnionComplete(GuildUnionSchema::UnionType::Complete, static_cast<uint32_t>(guildId));
        DataStore::instance().guildUnions[row->unionUid] = row;
    }
    std::vector<std::size_t> asked;
};

// What the server does not know would be asked for again and again, each time with a lock on all input.
TEST_F(UnionWidgetTest, ListsUnitedGuildsAndAsksOnceForEach) {
    click(menu().tabUnion);
    UnionWidget& panel = *menu().unionWidget.made();
    EXPECT_TRUE(panel.isOpened());
    EXPECT_EQ(panel.unionSmartGrid->getFirst()->get<UnionListItem>()->tmpGuildName->text, "Owls");
    // Refreshing an open panel must not ask again, though guild 9 is still unknown. The list of
    // requests stays at one entry, with 2 guilds in it.
    for (int i = 0; i < 3; ++i) {
        menu().Invalidate();
        play.client.frames(3);
    }
    EXPECT_THAT(asked, ElementsAre(2));
    click(menu().tabUnion);
    click(menu().tabUnion);
    EXPECT_THAT(asked, ElementsAre(2, 1)) << "the missing one, at each opening";
    // With no union left, the panel has nothing to list and closes by itself at the next refresh.
    DataStore::instance().guildUnions = {};
    menu().Invalidate();
    play.client.frames(3);
    EXPECT_FALSE(panel.isOpened());
}

// An answer may not come.
TEST_F(UnionWidgetTest, AsksAgainForWhatWasRefusedOrLost) {
    using Ask = GuildUnionReuqestInfo;
    // The two ways to get no list: a reply that refuses, and no reply at all. Neither handler adds
    // to asked, so only requests that meet answer() are counted at the end.
    const std::function<std::shared_ptr<NetMsgResult>(const Ask&)> failures[] = {
        [](const Ask& request) { return refusal(&request, "guild.none"); },
        [](const Ask&) { return nullptr; }}; // the connection was lost meanwhile
    for (const auto& failure : failures) {
        play.game.server.wire.answer<Ask>(failure);
        click(menu().tabUnion);
        EXPECT_FALSE(menu().unionWidget.made()->unionSmartGrid->getFirstActivated());
        play.client.wait(6); // input is locked for a while
        // A refusal may bring up a message over the menu, which must be gone before the tab can be
        // tapped.
        if (auto* const told = MessageWindow::GetMessageWindow()) click(told->Btn_Ok);
        // Closes the panel, as the next request is made when it opens again.
        click(menu().tabUnion);
    }
    answer();
    click(menu().tabUnion);
    // Both guilds are asked for once more. Had a failure marked them as asked, this would be less
    // than 2 or there would be no request.
    EXPECT_THAT(asked, ElementsAre(2));
    EXPECT_TRUE(menu().unionWidget.made()->unionSmartGrid->getFirstActivated());
}

} // namespace
} // namespace game
