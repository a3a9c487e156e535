/*
 * Runs the widget that counts deaths by other players against a whole played field. The fixture
 * writes a death into the server's team and the client's session alike, lets two frames pass, and
 * the tests then read what the widget shows. Paying goes the full way: open the details, press
 * reset, agree in the message window, and wait until the server's gold has changed.
 */
#include "client/hud/menu/PkDeathWidget.h"

#include <gtest/gtest.h>

#include "client/hud/guides/GameGuidePopUp.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/time/TimeUtil.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

class PkDeathWidgetTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    PkDeathWidget& deaths = *play.ui().mainMenuWindow()->pkDeathWidget.get();

    bool isShown() const { return deaths.Btn_OpenDetail->object()->active(); }
    // He was killed so many seconds ago, here and at the server.
    void die(int32_t count, uint32_t ago) {
        // GetCurrentUSec counts in seconds here. The same moment goes to both sides, because the
        // widget reads the client's copy while the server judges a paid reset by its own.
        const uint32_t time = TimeUtil::GetCurrentUSec() - ago;
        play.player.theirs().team.pkDeathCount = count;
        play.player.theirs().team.pkDeathTime = time;
        Session::instance()->SetPkDeath(count, time);
        play.client.frames(2);
    }
};

// The second death: 300 seconds without such fields, 1800 until all is forgotten.
TEST_F(PkDeathWidgetTest, TellsWhatFollows) {
    play.client.frames(2);
    EXPECT_FALSE(isShown());
    // 298 of the 300 seconds are gone, so the penalty time has about 2 left and must vanish within
    // the 4 that the test waits for below.
    die(2, 298);
    ASSERT_TRUE(isShown());
    EXPECT_EQ(deaths.mainCount->text, "2");
    GameGuidePopUp& guide = *play.ui().popups->gameGuide.get();
    guide.Show(GameGuideType::Weapons, false);
    play.client.click(deaths.Btn_OpenDetail);
    play.client.frames(2);
    EXPECT_FALSE(guide.object()->active()) << "it would lie on the times";
    EXPECT_TRUE(deaths.pkFieldPenaltyRemainTime->object()->activeSelf());
    EXPECT_FALSE(deaths.Btn_Reset->object()->get<ButtonHandler>()->interactable()) << "he has no gold";
    EXPECT_TRUE(
        play.client.until([&] { return !deaths.pkFieldPenaltyRemainTime->object()->activeSelf(); }, 4));
    EXPECT_TRUE(deaths.resetRemainTime->object()->active());
    // Again about 2 seconds are left, this time of the 1800, after which the button and the opened
    // details must both go.
    die(2, 1798);
    EXPECT_TRUE(isShown());
    EXPECT_TRUE(play.client.until([&] { return !isShown(); }, 4));
    EXPECT_FALSE(deaths.detailObj->activeSelf());
}

TEST_F(PkDeathWidgetTest, CountsAlsoWhenTheServersClockIsAhead) {
    // The parameter is unsigned, so -3 wraps round, and subtracting it wraps back: the death lies
    // 3 seconds in the future.
    die(1, -3);
    EXPECT_TRUE(isShown());
}

TEST_F(PkDeathWidgetTest, IsForgottenForGold) {
    // Forgetting two deaths costs 500, which leaves 600 of the 1100 on both sides.
    for (TeamInfo* const team : {Session::getTeamInfo(), &play.player.theirs()}) team->team.gold = 1100;
    die(2, 10);
    play.client.click(deaths.Btn_OpenDetail);
    play.client.frames(1);
    play.client.click(deaths.Btn_Reset);
    play.client.frames(1);
    play.client.click(MessageWindow::GetMessageWindow()->Btn_Price);
    EXPECT_TRUE(play.client.soon([&] { return Session::getTeamInfo()->team.pkDeathCount == 0; }));
    play.client.frames(2);
    EXPECT_FALSE(isShown());
    EXPECT_EQ(Session::getTeamInfo()->team.gold, 600);
    EXPECT_EQ(play.player.theirs().team.gold, 600);
}

// Somebody kills him once more before he says yes, and that would take five times the gold.
TEST_F(PkDeathWidgetTest, AYesIsForThePriceThatHeWasTold) {
    for (TeamInfo* const team : {Session::getTeamInfo(), &play.player.theirs()}) team->team.gold = 600;
    die(1, 10);
    play.client.click(deaths.Btn_OpenDetail);
    play.client.frames(1);
    play.client.click(deaths.Btn_Reset);
    // The question on the screen still names the price for one death. The first yes must therefore
    // take nothing and lead to a new question; the second pays 500 and leaves 100 of the 600.
    die(2, 0);
    MessageWindow::GetMessageWindow()->OnYes();
    play.client.frames(10);
    EXPECT_EQ(play.player.theirs().team.gold, 600);
    ASSERT_TRUE(MessageWindow::isMessageWindowActive()) << "he is asked again";
    MessageWindow::GetMessageWindow()->OnYes();
    EXPECT_TRUE(play.client.soon([&] { return play.player.theirs().team.gold == 100; }));
}

} // namespace
} // namespace game
