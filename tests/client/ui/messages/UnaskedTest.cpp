/*
 * Checks questions that the player did not ask for, which askWhenFree holds back until they
 * disturb nothing. They wait behind an open window, a change of field, a recent tap and a fight,
 * and lapse when their time or their character is gone. Each test hands over a question, lets the
 * client run and reads the text of the open window.
 */
#include "client/ui/messages/Unasked.h"

#include "client/app/options/OptionInfoWindow.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/net/session/HeroNews.h"
#include "client/ui/messages/MessageWindow.h"
#include "server/Player.h"
#include "tests/support/login/PlayedScenes.h"

namespace game {
namespace {

class UnaskedTest : public PlayedScenes {
protected:
    // An empty string stands for no window, so the tests can ask about text and presence in one
    // go.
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

    // The change of field takes the open window away, and the waiting question comes up after the
    // arrival.
    Player& player = *client.game.server.findPlayer(Session::teamId());
    player.goTo("OldCastle");
    player.pushWaiting();
    ASSERT_TRUE(client.soon([] { return CurrentBattle::getFieldId() == "OldCastle"; }) && plays());
    EXPECT_TRUE(client.soon([] { return told() == "Back at noon"; }));

    // Handed over just before the character is left, so it must be dropped and not turn up at the
    // selection.
    tell();
    OptionInfoWindow::DoGoToChrSelect();
    ASSERT_TRUE(client.isAt(SceneType::SelectScene));
    client.frames(3);
    EXPECT_EQ(told(), "") << "it was for him";
}

// A friend's question comes up under his finger, and whoever taps twice would say Yes to it.
TEST_F(UnaskedTest, TakesNoSecondTapForItsAnswer) {
    bool hasAgreed = false;
    MessageWindow::ShowYesNo("quest.dropconfirm", {});
    askWhenFree([&] { MessageWindow::ShowYesNo("competition.invite", [&](auto) { hasAgreed = true; }); });
    client.frames(3);
    // Measured once, before the first tap closes the window, so the second tap lands on the same
    // spot, where the Yes of the invitation would be if it came up too soon.
    const Vector2 finger = Rect::of(*MessageWindow::GetMessageWindow()->Btn_Yes->object()).center();
    for (int taps = 0; taps < 2; ++taps) {
        Pointer::press(finger);
        Pointer::release();
        client.frames(6);
    }
    EXPECT_TRUE(client.until([] { return !told().empty(); }, 3));
    EXPECT_FALSE(hasAgreed);
    MessageWindow::CloseWnd();
}

// Others would ask him just then: he could not strike back, or say Yes by the tap that was meant for a skill.
TEST_F(UnaskedTest, CoversNoControlsOfWhoFights) {
    const auto isTold = [] { return !told().empty(); };
    heroNews.hurt(nullptr);
    tell();
    // Carries a limit of 3. The first question is held back by the fight for longer than that, so
    // after it is closed this one no longer appears.
    askWhenFree([] { MessageWindow::ShowOkMsg("Come with me!"); }, 3);
    client.frames(100);
    EXPECT_FALSE(isTold());
    EXPECT_TRUE(client.until(isTold, 3));
    MessageWindow::CloseWnd();
    client.frames(3);
    EXPECT_FALSE(isTold()) << "that has ended";

    IBattleUI::instance->heroController()->setAutoAction(HeroController::AutoActionType::Battle);
    heroNews.hurt(nullptr);
    tell();
    // No frame has run: in automatic battle the question is shown within the call.
    EXPECT_TRUE(isTold()) << "he does nothing by hand";
    MessageWindow::CloseWnd();
    // With a hero as the one who struck, even automatic battle does not let the question through
    // at once; it has to come later.
    heroNews.hurt(CurrentBattle::hero()); // or any other player
    tell();
    EXPECT_FALSE(isTold());
    EXPECT_TRUE(client.until(isTold, 11));
}

} // namespace
} // namespace game
