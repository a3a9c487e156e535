/*
 * Pushes news into the manager and follows it to the places where the player meets it: the banner
 * that pops up, the list behind the button on the bar, and the saved text from which it comes back
 * at the next login. The manager is reached through one static instance, so the fixture empties it
 * before each test. A push may show a banner at once, but not while the list is open or the
 * interface is hidden. Of the helpers, rows() and wait() let time pass while banner() does not, so
 * the order in which they are called matters.
 */
#include "client/hud/pushes/IngamePushWidget.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/storage/HeroDependency.h"
#include "client/hud/pushes/IngamePushItem.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/net/session/Session.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/chat/WhisperManager.h"
#include "client/widgets/popups/ContentsUnlockPresent.h"
#include "core/generic/EventLink.h"
#include "engine/objects/Scenes.h"
#include "messages/friends/Friends.h"
#include "records/guild/GuildRaidSchema.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/client/Neighbour.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using Person = IngamePushManager::Person;

class IngamePushWidgetTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    MainMenuWindow& bar = *play.ui().mainMenuWindow();
    IngamePushWidget& pushes = *bar.pushWidget.get();
    IngamePushManager& manager = *IngamePushManager::Instance;

    IngamePushWidgetTest() {
        manager.RemoveAll(true);
        play.ui().popups->enterField.Close();
    }

    // Reads the banner without letting a frame pass, so a test sees what the push itself has done.
    // An empty text means that no banner is up.
    std::string banner() { return play.ui().onTimePush.isActive() ? play.ui().onTimePush->desc->text : ""; }
    // Runs one frame first, so that the grid can catch up with the manager. Two calls in a row are
    // therefore two frames apart. The newest comes first.
    std::vector<IngamePushItem*> rows() {
        play.client.frames(1);
        return pushes.grid->object()->allInTree<IngamePushItem>();
    }
    void wait(float seconds) { play.client.wait(seconds); }
};

TEST_F(IngamePushWidgetTest, BannersPopUpOneAfterTheOther) {
    IngamePushManager::Push(PushType::Friend_Broken, Person{1, "Ann"});
    EXPECT_EQ(banner(), "Ann is no longer on your list.");
    IngamePushManager::Push(PushType::Friend_Accepted, Person{2, "Ben"});
    IngamePushManager::Push(PushType::Guild_Ban);
    IngamePushManager::Push(PushType::Guild_Ban); // the same once more
    // Four pushes make three entries, since the repeated one adds nothing.
    EXPECT_EQ(manager.Count(), 3);
    wait(1);
    EXPECT_EQ(banner(), "Ann is no longer on your list.");
    // Ben's banner has not had its turn yet and must now be skipped. After 2.2 seconds in all the
    // guild's banner follows Ann's directly, and after 4.3 nothing is left to show.
    IngamePushManager::Remove(PushType::Friend_Accepted); // seen elsewhere
    wait(1.2f);
    EXPECT_EQ(banner(), "You were removed from your guild.");
    wait(2.1f);
    EXPECT_EQ(banner(), "");
}

TEST_F(IngamePushWidgetTest, NoBannerWaitsBehindAHiddenInterface) {
    SceneObject& around = *play.ui().onTimePush.get()->object()->parent();
    around.setActive(false);
    IngamePushManager::Push(PushType::Guild_Ban);
    // The banner must not be made up for when the interface comes back. The entry in the list is
    // what remains of it.
    around.setActive(true);
    EXPECT_EQ(banner(), "");
    EXPECT_EQ(manager.Count(), 1) << "it is in the list";
}

TEST_F(IngamePushWidgetTest, AnswersARequestOfAFriend) {
    IngamePushManager::Push(PushType::Friend_Requested, Person{2, "Ben"});
    play.client.click(bar.Btn_Push);
    play.client.click(rows()[0]);
    EXPECT_TRUE(ChatWindow::isFullOpened());
    EXPECT_TRUE(WhisperManager::instance().ExistUser(2)) << "he can ask who that is";
}

TEST_F(IngamePushWidgetTest, ARequestThatWasTakenBackIsNoNews) {
    const Neighbour ann(play, "Ann");
    // Sends any message that has a friendId, in the name of Ann and to the player. The second of
    // waiting covers the way to the server and on to this client.
    const auto send = [&](auto message) {
        message.friendId = play.player.team->Id();
        NetMsgExtension::Request(message, ann.hero.client);
        wait(1);
    };
    const auto told = [&] {
        std::string all;
        for (const auto& each : manager.Datas()) all += toText(each.type) + " ";
        return all;
    };
    send(NetMsg::FriendListAddRequest());
    EXPECT_EQ(told(), "Friend_Requested ");
    send(NetMsg::FriendListRemoveRequest());
    // The request itself has to be gone, or he could still answer something that no longer exists.
    // Two notices about its end stand there instead.
    EXPECT_EQ(told(), "Friend_Broken Friend_Request_Cancel ");
}

TEST_F(IngamePushWidgetTest, ARaidIsKnownByItsBoss) {
    const auto raid = std::make_shared<GuildRaidSchema>();
    // Only the field is set. The name of the boss in the banner has to be looked up from it.
    raid->fieldId = "GuildLair";
    IngamePushManager::Push(PushType::Guild_RaidOpen, raid);
    EXPECT_EQ(banner(), "A guild raid begins: Ogre");
}

// The first notice also shows which contents are open now.
TEST_F(IngamePushWidgetTest, ALevelTellsOfAPlaceForSkills) {
    play.ui().start(ModuleManager::AddModule<ContentsUnlockStore>());
    // The store is not there as soon as it is started, and without it the reward would open no
    // contents to tell of.
    ASSERT_TRUE(play.client.soon([] { return ContentsUnlockStore::Instance != nullptr; }));
    RewardInfo reward;
    reward.exp = GainExpInfo{1, 150, 3, 150, true, 1};
    Session::instance()->applyReward(&reward);
    play.client.frames(2);
    std::vector<PushType> told;
    for (const auto& each : manager.Datas()) told.push_back(each.type);
    EXPECT_EQ(told, std::vector{PushType::Character_UnlockSkillSlot})
        << "no badge has counted his points yet";
    EXPECT_TRUE(play.ui().unlockPresent->isActive());
}

TEST_F(IngamePushWidgetTest, ListsThemTheNewestFirst) {
    play.client.click(bar.Btn_Push);
    EXPECT_FALSE(pushes.isOpen());
    EXPECT_EQ(toast(), "There is no news.");
    IngamePushManager::Push(PushType::Friend_Requested, Person{1, "Ann"});
    // Ben's request takes the place of Ann's, so these three pushes leave two entries. One more
    // makes three, and removing it brings the list back to two while it is open.
    IngamePushManager::Push(PushType::Friend_Requested, Person{2, "Ben"}); // one of each type
    IngamePushManager::Push(PushType::Item_Broken);
    play.client.click(bar.Btn_Push);
    EXPECT_TRUE(pushes.isOpen() && banner().empty());
    IngamePushManager::Push(PushType::Friend_Accepted, Person{3, "Cid"});
    EXPECT_EQ(rows().size(), 3u);
    IngamePushManager::Remove(PushType::Friend_Accepted);
    EXPECT_EQ(rows().size(), 2u) << "it is settled elsewhere";
    // Measured with two rows, so that the third has to add exactly one cell and one gap.
    const float height = pushes.resizablePanel->size().y;
    IngamePushManager::Push(PushType::Guild_Ban);
    EXPECT_EQ(banner(), "") << "it is in the list";
    // The order is now the guild's notice, the broken item and Ben's request: the newest first.
    const auto all = rows();
    ASSERT_EQ(all.size(), 3u);
    EXPECT_EQ(all[0]->desc->text, "You were removed from your guild.");
    EXPECT_EQ(all[2]->desc->text, "Ben wants to be your friend.");
    EXPECT_FALSE(all[1]->btn_close->object()->activeSelf()) << "until it is repaired";
    EXPECT_EQ(pushes.resizablePanel->size().y, height + pushes.grid->cellSize.y + pushes.grid->spacing.y);

    play.client.click(all[2]->btn_close);
    // Closing one row takes its entry away and shuts the whole list, so it has to be opened again
    // for the next click.
    EXPECT_TRUE(!pushes.isOpen() && manager.Count() == 2);
    play.client.click(bar.Btn_Push);
    // This is the broken item. The click leads to the character window but does not settle the
    // matter, so both entries stay.
    play.client.click(rows()[1]);
    EXPECT_TRUE(WindowManager::isOpened<CharacterWindow>(false));
    EXPECT_EQ(manager.Count(), 2);
}

// The news would lie over the menu.
TEST_F(IngamePushWidgetTest, TheMenuGivesWayToTheNews) {
    IngamePushManager::Push(PushType::Friend_Requested, Person{2, "Ben"});
    play.client.click(bar.tabMainMenu);
    wait(1);
    // The menu must really be open before the news is asked for, or the test would prove nothing.
    ASSERT_TRUE(bar.mainMenu.isActive());
    play.client.click(bar.Btn_Push);
    wait(1);
    play.client.click(rows()[0]);
    EXPECT_TRUE(ChatWindow::isFullOpened());
}

TEST_F(IngamePushWidgetTest, ClearsAllButWhatMustStay) {
    for (const PushType type : {PushType::Item_Broken, PushType::Guild_Ban, PushType::Guild_Destroy})
        IngamePushManager::Push(type);
    play.client.click(bar.Btn_Push);
    play.client.frames(1);
    play.client.click(pushes.btn_removeAll);
    // The rows go one after the other, not all at once. From the foot up, the guild ban is the
    // first that may go, so the notice about the end of the guild is still on top when two rows
    // are left.
    EXPECT_TRUE(play.client.until([&] { return rows().size() == 2; }, 0.3f));
    EXPECT_EQ(rows()[0]->desc->text, "Your guild no longer exists.") << "the last one goes first";
    EXPECT_TRUE(play.client.until([&] { return !pushes.isOpen(); }, 1));
    ASSERT_EQ(manager.Count(), 1);
    EXPECT_EQ(manager.Datas()[0].type, PushType::Item_Broken);
    play.client.click(bar.Btn_Push);
    EXPECT_EQ(rows().size(), 1u);
    // Clearing may have faded the row that had to stay, so it must be fully opaque when the list
    // is opened again.
    EXPECT_EQ(rows()[0]->desc->color.a, 1) << "it is to be seen again";
}

// The list would stay as it was.
TEST_F(IngamePushWidgetTest, NewsMayComeWhileTheListIsCleared) {
    IngamePushManager::Push(PushType::Guild_Ban);
    IngamePushManager::Push(PushType::Guild_Destroy);
    play.client.click(bar.Btn_Push);
    play.client.frames(1);
    play.client.click(pushes.btn_removeAll);
    // This falls into the middle of the clearing. News that comes now must neither stop it nor be
    // swept away with it: the list still closes, one entry remains, and its banner follows.
    wait(0.05f);
    IngamePushManager::Push(PushType::Friend_Broken, Person{1, "Ann"});
    EXPECT_TRUE(play.client.until([&] { return !pushes.isOpen(); }, 1));
    EXPECT_EQ(manager.Count(), 1);
    play.client.frames(2);
    EXPECT_EQ(banner(), "Ann is no longer on your list.");
}

TEST_F(IngamePushWidgetTest, TheyAreThereAgainTheNextTime) {
    // Logs the same player out and in again, so that the list is built anew from what was saved.
    // OnLogOut must not write the list: the texts set by hand further down are still there for
    // OnLogIn to read.
    const auto signInAgain = [&] {
        manager.OnLogOut();
        manager.OnLogIn(*play.player.team);
    };
    // The saved text parts its entries with commas and their fields with semicolons, so a name
    // that holds both must be escaped. The %2C already looks like an escaped comma and has to come
    // back as it is, too.
    IngamePushManager::Push(PushType::Friend_Requested, Person{7, "A,n;n%2C"});
    IngamePushManager::Push(PushType::Guild_Ban);
    IngamePushManager::Push(PushType::Battle_Open, std::vector<std::string>{"Village"});
    signInAgain();
    ASSERT_EQ(manager.Count(), 2) << "that battle is over";
    EXPECT_EQ(manager.Datas()[0].data, "A,n;n%2C");
    IngamePushManager::Push(PushType::Friend_Requested, Person{7, "Ann"});
    // It still stands before the guild's notice, which came later, so it was not added anew.
    EXPECT_EQ(manager.Datas()[0].subid, "7") << "the same request is no news";
    IngamePushManager::RemoveByData(PushType::Friend_Requested, "");
    EXPECT_EQ(manager.Count(), 2) << "nobody has that name";
    int32_t told = 0;
    // Counts for as long as it is in scope. The guild ban is already in the list from before the
    // login, yet its first push is told again and the second is not.
    const EventLink hearing(manager.OnPushedEvent, [&](const auto&) { ++told; });
    for (int32_t i = 0; i < 2; ++i) IngamePushManager::Push(PushType::Guild_Ban);
    EXPECT_EQ(told, 1) << "once after each start";

    using ClientSaveData::HeroDependency::Set;
    const uint64_t id = play.player.team->Id();
    // The third field is the type. An entry with an unknown type is left out and the others stay,
    // whereas one that has no fields at all, as below, costs the whole list, even the good entry
    // before it.
    Set<IngamePushManager>(id, "x;;Guild_War;,y;;Guild_Ban;");
    signInAgain();
    EXPECT_EQ(manager.Count(), 1) << "nobody knows the first";
    Set<IngamePushManager>(id, "y;;Guild_Ban;,broken");
    signInAgain();
    EXPECT_EQ(manager.Count(), 0);
}

} // namespace
} // namespace game
