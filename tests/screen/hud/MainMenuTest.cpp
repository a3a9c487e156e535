/*
 * Plays a field behind a test window and takes named pictures of the main menu in the states a
 * player can bring it to. One test walks from the plain bar through the channel list and the full
 * menu to the news of unlocked contents. The other first fills the state with news, then opens the
 * menus and the windows behind them to picture the marks left there. Without a window both are
 * skipped.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/net/session/HeroNews.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/net/stores/MailStock.h"
#include "client/news/IngamePushManager.h"
#include "client/news/NotifierManager.h"
#include "client/widgets/channels/ChannelWidget.h"
#include "state/rewards/RewardInfo.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

TEST(MainMenu, StandsAroundTheBattle) {
    PlayedField play("WolfMeadow");
    play.ui().start(ModuleManager::AddModule<ContentsUnlockStore>());
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    MainMenuWindow& bar = *play.ui().mainMenuWindow();
    play.client.frames(100); // the field's name is gone
    window.lookUprightToo("main-menu");
    play.client.click(bar.channelWidget->channelOpen);
    // The list does not have to be open right after the click, so the test polls for it and then
    // gives it two frames more before the picture.
    EXPECT_TRUE(play.client.soon([&] { return bar.channelWidget->IsOpened(); }));
    play.client.frames(2);
    window.lookUprightToo("channels");
    bar.channelWidget->OnCloseChannelChange();
    play.client.click(bar.tabMainMenu);
    play.client.frames(2);
    window.lookUprightToo("full-menu");
    // The same tab that opened the full menu is clicked again to put it away, so the unlock news
    // are pictured over the field.
    play.client.click(bar.tabMainMenu);
    heroNews.contentsOpen({ContentType::Battle_Arena, ContentType::SkillSlot_02});
    play.client.frames(2);
    window.lookUprightToo("unlocked");
}

TEST(MainMenu, MarksWhatIsNew) {
    PlayedField play("WolfMeadow", "Crusader", 10);
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.keepPeace();
    Session::getTeamInfo()->resetSkillPoints();
    NotifierManager::Notify(NotifyType::Skill);
    MailStock::OnNewMail(1, 12);
    play.player.bringPet("Owl");
    NotifierManager::Notify(NotifyType::Pet);
    // One reward brings both kinds of news that the windows below picture: items for the wardrobe
    // and recipes for crafting. The items get ids of their own, 901 and 902.
    RewardInfo reward;
    reward.items.edit() = {makeItem("RedCape", 901), makeItem("Lantern", 902)};
    reward.craftRecipes = {itemType("WornSword_C"), itemType("WornBow_B")};
    Session::instance()->applyReward(&reward, {});
    IngamePushManager::Push(PushType::Guild_Ban);
    play.client.wait(12); // the news are told
    play.client.click(play.ui().mainMenuWindow()->tabMainMenu);
    play.client.frames(5);
    window.lookUprightToo("menu-badges");
    // Opens a window by its name, pictures it and closes it again through CloseBtn. The frames
    // after closing let it go before the next call opens another, so the calls can follow each
    // other in a row.
    const auto look = [&](const char* name, const char* picture) {
        WindowManager::open(name, false);
        play.client.frames(5);
        window.look(picture);
        CloseBtn::DoClick();
        play.client.frames(5);
    };
    look("CostumeWindow", "wardrobe-badges");
    look("ItemCraftWindow", "craft-badges");
    look("SkillWindow", "skill-badges");
    look("PetWindow", "pet-badges");
    play.ui().start(ModuleManager::AddModule<ContentsUnlockStore>());
    play.client.wait(61);
    play.client.click(play.ui().mainMenuWindow()->tabBattleMenu);
    play.client.frames(5);
    window.lookUprightToo("battle-badges");
    look("CollectionWindow", "collection-badges");
}

} // namespace
} // namespace game
