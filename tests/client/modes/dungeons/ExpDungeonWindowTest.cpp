/*
 * Follows the window of the training battles from the battle menu through ticket, battle and
 * result and back to the same choice, and then tries it with its tickets, rules or fields changed.
 * The tests reach it through the menu as a player does and read the outcome from its labels, from
 * toasts and from the client's own count of tickets. Client and server keep separate counts, so a
 * test that spends tickets or gives crystals beforehand does so on both sides. Changes to the
 * shared tables must come before or after the opening, as each test means it.
 */
#include "client/modes/dungeons/ExpDungeonWindow.h"

#include "client/app/storage/ClientSaveData.h"
#include "client/hud/MainUI.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/dungeons/DungeonResult.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldTable.h"
#include "data/parameters/GameParameters.h"
#include "data/rewards/CashPurchaseInfo.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PressKey.h"
#include "tests/support/client/BattleMenuTest.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

class ExpDungeonWindowTest : public BattleMenuTest {
protected:
    ExpDungeonWindow& open() { return openBy<ExpDungeonWindow>(&BattleMenu::Btn_EXP); }
    static int32_t tickets() {
        return mine().GetTicketRemain(ContentType::Battle_ExpDungeon, TimeUtil::getGameDay());
    }
};

TEST_F(ExpDungeonWindowTest, LeadsIntoItsBattleAndBack) {
    ExpDungeonWindow& window = open();
    EXPECT_EQ(window.tmp_title->text, "Training Ground");
    EXPECT_EQ(window.tmp_battlePower->text, "3,300");
    EXPECT_EQ(tickets(), 3);
    play.client.click(window.stageList->Objs().at(1)->get<Component>());
    play.client.frames(2);
    EXPECT_EQ(window.tmp_title->text, "Veterans' Ground");
    // Taken before the battle, so the gain can be measured once the result is shown.
    const int64_t gold = mine().team.gold;
    play.client.click(window.Btn_Start);
    play.arrive("TrainingGroundHard");
    EXPECT_EQ(tickets(), 2);
    ASSERT_TRUE(play.fights());
    play.end(0);
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<DungeonResult>(); }, 20));
    EXPECT_GE(mine().team.gold, gold + 500) << "as the window has promised";
    play.client.frames(10); // he looks at it
    // The enter key does the same here as a click on the way back.
    pressKey(Key::enter);
    play.arrive("Village");
    play.client.frames(3);
    const auto* const again = WindowManager::get<ExpDungeonWindow>(false);
    ASSERT_TRUE(again && again->isActive());
    EXPECT_EQ(again->tmp_title->text, "Veterans' Ground") << "the device has kept it";
}

TEST_F(ExpDungeonWindowTest, SellsTicketsToWhoeverHasUsedHis) {
    play.player.theirs().UseSimpleTicket(ContentType::Battle_ExpDungeon, TimeUtil::getGameDay(), 3);
    mine().UseSimpleTicket(ContentType::Battle_ExpDungeon, TimeUtil::getGameDay(), 3);
    ExpDungeonWindow& window = open();
    play.client.click(window.Btn_Start);
    EXPECT_TRUE(
        play.client.until([&] { return toast() == "You have no ticket, or none left for today."; }, 3));
    // 15 crystals pay for one ticket at 12 and leave 3, too few for a second.
    for (TeamInfo* const each : bothSides(play.player))
        each->addCrystal({.platform = Platform::Character, .crystal = 15});
    changeable(*Data::GameParameters()).expDungeon.tickets.edit().resetPrice = 12;
    // Buys one ticket, where left is the number before the purchase, as the question states it.
    const auto buy = [&](int left) {
        play.client.click(window.Btn_ResetTickets);
        play.client.frames(3);
        EXPECT_EQ(messageText(), format("Tickets left today: {0}. Buy another one for 12 crystals?", left));
        play.client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    };
    buy(0);
    EXPECT_TRUE(play.client.until([&] { return tickets() == 1; }, 3));
    EXPECT_EQ(mine().GetTotalCrystal(), 3);
    // The question comes even though he cannot pay. The refusal follows his yes, and neither count
    // changes.
    buy(1);
    EXPECT_TRUE(play.client.until([&] { return toast() == "You are short of crystals."; }, 3));
    EXPECT_EQ(tickets(), 1);
}

TEST_F(ExpDungeonWindowTest, OffersWhatItShowsAlsoWhenTheRulesChangeMeanwhile) {
    ExpDungeonWindow& window = open();
    auto& difficulties = changeable(*Data::GameParameters()).expDungeon.difficuties;
    // Emptied after the window has opened, so the click has to go by what its rows already show.
    for (DungeonDifficulty& each : difficulties.edit()) each = {};
    play.client.click(window.stageList->Objs().at(1)->get<Component>());
    play.client.frames(2);
    EXPECT_EQ(window.tmp_title->text, "Veterans' Ground");
}

// The last difficulty has lost its field, then all have.
TEST_F(ExpDungeonWindowTest, ShowsWhatThereIs) {
    auto& fields = changeable(*Data::FieldTable());
    ClientSaveData::ExpDungeonDifficulty.set(2);
    fields.Remove("TrainingGroundMaster");
    ExpDungeonWindow& window = open();
    EXPECT_EQ(window.tmp_title->text, "Training Ground");
    // A row without a field may be missing or just hidden. The size is checked first, so the index
    // is not read past the end.
    EXPECT_FALSE(window.stageList->Objs().size() > 2 && window.stageList->Objs()[2]->activeSelf());
    for (const char* const field : {"TrainingGround", "TrainingGroundHard"}) fields.Remove(field);
    // Closed first, so that the next opening meets a table without any of the three fields. It
    // must still open, just without a start button.
    play.ui().mainMenuWindow()->CloseBattleWindow(true);
    EXPECT_FALSE(open().Btn_Start->object()->active());
}

} // namespace
} // namespace game
