#include "client/login/LoginScene.h"

#include <gmock/gmock.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/battle/view/WorldProxy.h"
#include "client/login/characters/SelectWindow.h"
#include "client/login/processes/LogInProcess_SelectTeam.h"
#include "engine/ui/TextInput.h"
#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/Teams.h"
#include "server/Answers.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TitleScreen.h"

namespace game {
namespace {

class LoginSceneTest : public testing::Test {
protected:
    const LogCapture log;
    TitleScreen title;
};

TEST_F(LoginSceneTest, LeadsAGuestIntoTheWorld) {
    title.begin();
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGuest");
    title.press("Btn_SelectGameServer");
    ASSERT_TRUE(title.comes("teamnameInput"));
    Scenes::find<TextInput>()->setText("Hunter");
    title.press("Btn_Confirm");
    ASSERT_TRUE(title.engine.soon([] { return Scenes::find<SelectChrSlot>(); }));
    title.engine.frames(2);
    title.engine.click(Scenes::find<SelectChrSlot>()->object());
    EXPECT_TRUE(title.engine.soon([] { return WorldProxy::heroMonster(); }));
    EXPECT_EQ(Session::instance()->teamName(), "Hunter");
}

} // namespace
} // namespace game
