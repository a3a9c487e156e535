#include "client/login/FindMyCharacterWindow.h"
#include "client/login/LogInWindow.h"
#include "client/login/PatchWindow.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

// What a player sees before a character is chosen.
class LoginScreens : public testing::Test {
protected:
    void SetUp() override {
        if (!window) GTEST_SKIP() << "no display";
        Scenes::load("LoginScene");
        client.frames(2);
        LogInWindow::instance->Show();
        LogInWindow::instance->tmp_msg->setText("Connecting to the server");
        client.frames(2);
    }

    const SampleData data;
    TestClient client;
    TestWindow window{client};
};

TEST_F(LoginScreens, Title) {
    window.look("login-title");
}

} // namespace
} // namespace game
