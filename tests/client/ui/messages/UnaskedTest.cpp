#include "client/ui/messages/Unasked.h"

#include "client/app/options/OptionInfoWindow.h"
#include "client/ui/messages/MessageWindow.h"
#include "server/Player.h"
#include "tests/support/login/PlayedScenes.h"

namespace game {
namespace {

class UnaskedTest : public PlayedScenes {
protected:
    static std::string told() {
        return MessageWindow::isMessageWindowActive() ? MessageWindow::GetMessageWindow()->msgText->text : "";
    }
    static void tell() {
        askWhenFree([] { MessageWindow::ShowOkMsg("Back at noon"); });
    }
};

TEST_F(UnaskedTest, WaitsForWhatTheCharacterIsAskedAndForHisWay) {
    MessageWindow::ShowOkMsg("Really?");
    tell();
    client.frames(3);
    EXPECT_EQ(told(), "Really?");

    Player& player = *client.game.server.findPlayer(Session::teamId());
    player.goTo("OldCastle");
    player.pushWaiting();
    ASSERT_TRUE(client.soon([] { return CurrentBattle::getFieldId() == "OldCastle"; }) && plays());
    EXPECT_TRUE(client.soon([] { return told() == "Back at noon"; }));

    tell();
    OptionInfoWindow::DoGoToChrSelect();
    ASSERT_TRUE(client.isAt(SceneType::SelectScene));
    client.frames(3);
    EXPECT_EQ(told(), "") << "it was for him";
}

} // namespace
} // namespace game
