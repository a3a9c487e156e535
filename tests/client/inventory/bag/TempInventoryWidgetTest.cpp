/*
 * Follows items that wait in the temporary bag, from the button that announces them to the panel
 * that moves them into the real bag. Most tests put the same item on both sides, click through the
 * character window and then compare the two sides. The last one plays in a field instead, because
 * it needs the main menu and its button.
 */
#include "client/inventory/bag/TempInventoryWidget.h"

#include "client/hud/MainMenuWindow.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/ui/windows/Window.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

class TempInventoryTest : public PlayedBag {
protected:
    // Waits on both sides.
    void wait(const char* name, uint64_t id) {
        // Each side gets an item object of its own under the same id. With a shared one, a change
        // on one side would show on the other without any message.
        for (TeamInfo* each : bothSides(player)) {
            each->tempInventory.addItem(makeItem(name, id));
        }
    }
};

TEST_F(TempInventoryTest, ItsButtonTellsTheTimeThatIsLeft) {
    auto* const button = Templates::make<TempInventoryButton>("Ui/Hud/TempInventoryButton", client.canvas());
    button->Show({});
    EXPECT_FALSE(button->alertEffect->activeSelf());
    wait("WornSword_C", 901);
    int clicks = 0;
    // The first Show had no callback and nothing waiting; this one comes after the item and brings
    // the counter.
    button->Show([&] { ++clicks; });
    client.frames(2);
    EXPECT_TRUE(button->alertEffect->activeSelf());
    EXPECT_EQ(button->tmp_text->text, "6h");
    client.click(button);
    EXPECT_EQ(clicks, 1);
}

TEST_F(TempInventoryTest, TakesWhatThereIsRoomFor) {
    wait("WornSword_C", 901);
    for (TeamInfo* each : bothSides(player)) {
        // Sets the extra room so that the bag is exactly full. The sword then finds no slot, while
        // the potions can still join the stack that is there.
        each->team.maxInventory = each->getTotalInventoryCount() - each->team.CurrentInventorySize();
        const auto potions = each->inventory.stackables.front()->type();
        each->tempInventory.addMaterial(potions, 3);
    }
    EXPECT_EQ(TempInventoryWidget::getMoveableItems().size(), 1u) << "potions join their stack";
    auto* const panel = WindowManager::open<CharacterWindow>()->tempInventoryWidget.get();
    panel->Show(true);
    click(panel->Btn_MoveAll);
    EXPECT_EQ(mine().tempInventory.Count(), 1);
    // Only the sword is left now, so this click moves nothing and the toast has to say why.
    click(panel->Btn_MoveAll);
    EXPECT_EQ(toast(), "Your bag has no room for it.");
    EXPECT_TRUE(agrees());
}

// On a slow line its time is over before the answer is there.
TEST_F(TempInventoryTest, WhatIsTakenInTheLastSecondComes) {
    for (TeamInfo* each : bothSides(player)) {
        each->tempInventory.addItem(makeItem("WornSword_C", 901));
        // The expiry passes while the delayed answer is still on its way, and the item must arrive
        // all the same.
        each->tempInventory.findItem(901)->expiredTick = TimeUtil::GetCurrentUSec() + 2;
    }
    auto* const panel = WindowManager::open<CharacterWindow>()->tempInventoryWidget.get();
    panel->Show(true);
    game.server.wire.lag = 240; // frames
    click(panel->Btn_MoveAll);
    client.wait(9);
    EXPECT_TRUE(player.theirs().inventory.findItem(901));
    EXPECT_TRUE(agrees());
}

TEST_F(TempInventoryTest, ItsTabTellsWhetherItIsOpen) {
    auto* const window = WindowManager::open<CharacterWindow>();
    click(window->Tab_tempInven);
    EXPECT_EQ(toast(), "Nothing is waiting there.");
    wait("WornSword_C", 901);
    // The window was already open when the item came, so its tab text needs a refresh.
    window->InvalidateNow();
    EXPECT_EQ(window->tmp_tabTempInvenRemainTime->text, "gone in 6h");
    click(window->Tab_tempInven);
    EXPECT_TRUE(window->Tab_tempInven->selected());
    click(window->tempInventoryWidget->Btn_Close);
    EXPECT_FALSE(window->Tab_tempInven->selected());
}

// Another window has covered the bag, and closed.
TEST(TempInventory, TheButtonBesideTheMapLeadsToIt) {
    PlayedField play("Village");
    mine().tempInventory.addItem(makeItem("WornSword_C", 901));
    WindowManager::Invalidate();
    play.client.frames(2);
    const MainMenuWindow& menu = *play.ui().mainMenuWindow();
    const auto press = [&] {
        play.client.click(menu.Btn_tempInven.object()->get<Button>());
        play.client.frames(2);
        return WindowManager::get<CharacterWindow>(true)->tempInventoryWidget->running();
    };
    EXPECT_TRUE(press());
    WindowManager::open("QuestWindow", true);
    play.client.frames(2);
    CloseBtn::DoClick();
    play.client.frames(2);
    // Makes sure that the character window is really gone, so the second press has to open it anew
    // together with the temporary bag.
    ASSERT_FALSE(WindowManager::isOpened<CharacterWindow>());
    EXPECT_TRUE(press());
}

} // namespace
} // namespace game
