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
#include "tools/Client/Guest.h"

namespace game {
namespace {

class LoginSceneTest : public testing::Test {
protected:
    const LogCapture log;
    TitleScreen title;
};

TEST_F(LoginSceneTest, LeadsAGuestIntoTheWorld) {
    title.begin();
    SceneObject* const fingers = SceneObject::create("guest");
    fingers->keepAcrossScenes();
    auto* const guest = fingers->add<Guest>();
    EXPECT_TRUE(title.engine.soon([&] { return guest->isPlaying() || !guest->error().empty(); }));
    EXPECT_EQ(guest->error(), "");
    EXPECT_EQ(Session::instance()->teamName(), "Hunter");
}

} // namespace
} // namespace game
