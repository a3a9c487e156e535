/*
 * Opens the window for returning to town from the main menu bar and follows its first row, which
 * leads to the village. The tests cover the journey with its price in warp points, the question
 * that comes up when there are too few of them, and a lock that keeps the window shut. The bar's
 * button is pressed as a player would, and a few frames pass before the row is read.
 */
#include "client/hud/menu/ReturnToTownWindow.h"

#include "client/battle/control/MoveBehaviours.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/Window.h"
#include "server/Player.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

TEST(ReturnToTownWindow, LeadsThereForWarpPoints) {
    PlayedField play("GoblinCamp");
    // Gives the first row of the window that is open now. It is called afresh after the journey
    // instead of using the earlier row again.
    const auto open = [&]() -> ReturnToTownItem& {
        play.client.click(play.ui().mainMenuWindow()->Btn_ReturnToTown);
        play.client.frames(3);
        return *WindowManager::get<ReturnToTownWindow>(false)->grid->getFirst()->get<ReturnToTownItem>();
    };
    ReturnToTownItem& town = open();
    EXPECT_EQ(town.fieldName->text, "Village");
    EXPECT_EQ(town.price->object()->getInTree<Label>()->text, "x2");
    const int64_t points = mine().team.warppoint;
    // The hero gets somewhere to walk first, so that the check after the arrival can show that
    // this order has not outlived the change of field.
    play.ui().heroController()->moveTo("GoblinCamp", {24, 0, 30}, 1, false, {});
    play.client.click(town.Btn_Go);
    play.arrive("Village");
    EXPECT_FALSE(dynamic_cast<MoveToBehaviour*>(HeroController::getBehaviour())) << "he would walk back";
    EXPECT_EQ(mine().team.warppoint, points - 2);

    play.client.click(open().Btn_Go);
    EXPECT_TRUE(play.client.until([] { return toast() == "You are there already."; }, 3));
}

TEST(ReturnToTownWindow, OffersTheStoreToWhoeverLacksThem) {
    PlayedField play("GoblinCamp");
    // One point is less than the price of two, so the press must bring up a message and leave the
    // hero in his field at the server.
    mine().team.warppoint = 1;
    play.client.click(play.ui().mainMenuWindow()->Btn_ReturnToTown);
    play.client.frames(3);
    play.client.click(
        WindowManager::get<ReturnToTownWindow>(false)->grid->getFirst()->get<ReturnToTownItem>()->Btn_Go);
    play.client.frames(3);
    EXPECT_TRUE(MessageWindow::GetMessageWindow()->object()->active());
    EXPECT_EQ(play.player.there().fieldId, "GoblinCamp");
}

TEST(ReturnToTownWindow, StaysShutWhileItIsClosed) {
    PlayedField play("GoblinCamp");
    // The object is handed to nobody: that it exists is enough to put the lock in force, so it has
    // to stand before the click.
    struct : ContentLocks {
        bool isLock(ContentLockType type, bool) override { return type == ContentLockType::ReturnToTown; }
    } const locks;
    play.client.click(play.ui().mainMenuWindow()->Btn_ReturnToTown);
    EXPECT_FALSE(WindowManager::isOpened<ReturnToTownWindow>());
}

} // namespace
} // namespace game
