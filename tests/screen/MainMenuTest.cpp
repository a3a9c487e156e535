/*
 * Shows the main menu around a played field in four states: at rest, with the channels open,
 * unfolded, and telling of newly unlocked contents. One menu goes through all of them, so each
 * state is closed again before the next is opened.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/widgets/channels/ChannelWidget.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(MainMenu, StandsAroundTheBattle) {
    PlayedField play("WolfMeadow");
    // Started before the first frames are drawn in the window.
    play.ui().start(ModuleManager::AddModule<ContentsUnlockStore>());
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    MainMenuWindow& bar = *play.ui().mainMenuWindow();
    play.client.frames(100); // the field's name is gone
    window.lookUprightToo("main-menu");
    play.client.click(bar.channelWidget->channelOpen);
    EXPECT_TRUE(play.client.soon([&] { return bar.channelWidget->IsOpened(); }));
    play.client.frames(2);
    window.lookUprightToo("channels");
    // Closed by a direct call, so that the list does not lie over the full menu.
    bar.channelWidget->OnCloseChannelChange();
    play.client.click(bar.tabMainMenu);
    play.client.frames(2);
    window.lookUprightToo("full-menu");
    // The second click on the same tab folds the menu again.
    play.client.click(bar.tabMainMenu);
    play.ui().showUnlocked({ContentType::Battle_Arena, ContentType::SkillSlot_02});
    play.client.frames(2);
    window.lookUprightToo("unlocked");
}

} // namespace
} // namespace game
