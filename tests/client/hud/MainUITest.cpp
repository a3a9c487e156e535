#include "client/hud/MainUI.h"

#include <gtest/gtest.h>

#include "client/app/options/ExitConfirmWindow.h"
#include "client/app/options/OptionWindow.h"
#include "client/ui/messages/MessageWindow.h"
#include "engine/device/Input.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

// The back key closes what is on top, then it asks whether to leave.
TEST(MainUI, LeadsToTheSettingsAndOut) {
    PlayedField play("WolfMeadow");
    const auto pressBack = [&] {
        Input::press(Key::escape);
        play.client.frames(1);
        Input::release(Key::escape);
        play.client.frames(2);
    };
    play.client.click(play.ui().mainMenuWindow()->Btn_Option);
    const auto* const options = WindowManager::getOverlay<OptionWindow>(false);
    ASSERT_TRUE(options && options->isActive());
    play.client.frames(2);
    MessageWindow::ShowOkMsg("Hello");
    pressBack();
    EXPECT_TRUE(!MessageWindow::isMessageWindowActive() && options->isActive());
    pressBack();
    EXPECT_FALSE(options->isActive());
    pressBack();
    const auto* const exit = WindowManager::getOverlay<ExitConfirmWindow>(false);
    ASSERT_TRUE(exit && exit->isActive());
    play.client.click(exit->Btn_Logout);
    EXPECT_TRUE(play.client.soon([] { return Scenes::active().name == "LoginScene"; }));
    EXPECT_FALSE(IMainUI::instance || Session::getTeamInfo());
}

} // namespace
} // namespace game
