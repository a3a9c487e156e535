/*
 * Plays the mending of a damaged sword in both ways, with stones and with other equipment. The
 * fixture gives the sword to the team, damage() sets its state on both sides, and open() goes
 * through the detail window, whose button leads to the window under test. Each test then picks a
 * tab, chooses material and presses the button; isDone() waits for the closing toast. The locks at
 * the end decide which of the two ways can be used at all.
 */
#include "client/upgrade/restoration/ItemRestoreWindow.h"

#include "client/inventory/details/ItemDetailWindow.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/extraction/ExtractWindow.h"
#include "messages/growth/RestoreItem.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/client/MakeDetails.h"

namespace game {
namespace {

class ItemRestoreWindowTest : public PlayedBag {
protected:
    std::shared_ptr<ItemSchema> sword = give("WornSword_C", 9);
    ItemDetailWindow& details = makeDetails();
    ItemRestoreWindow* window = nullptr;

    // Both copies must be changed, or the server would judge another sword than the one shown.
    // Only at exactly 100 is the sword broken as well as damaged.
    void damage(int32_t durability) const {
        for (TeamInfo* each : bothSides(player)) {
            ItemSchema& item = *each->findItem(9);
            item.durabilityDamaged = durability;
            if (durability == 100) item.SetFlag(ItemFlag::Broken);
        }
    }
    void open() {
        details.ShowRow(sword);
        click(details.Btn_Restore);
        window = WindowManager::get<ItemRestoreWindow>(false);
        ASSERT_TRUE(window && window->isActive());
    }
    // Finds the cell by the id of its item, since places shift with the offer. If there is none,
    // the test fails but goes on.
    void tap(uint64_t id) {
        client.frames(2);
        for (SceneObject* each : window->selectGrid->listGrid->Objs()) {
            if (each->activeSelf() && each->get<ItemIconWidget>()->ID() == id)
                return click(each->get<Button>());
        }
        ADD_FAILURE() << "It is not there: " << id;
    }
    // The effect is over.
    bool isDone() {
        return client.until([&] { return toast() == "It is in better shape now."; }, 6);
    }
};

TEST_F(ItemRestoreWindowTest, StonesMendABrokenSword) {
    damage(100);
    open();
    EXPECT_TRUE(window->Panel_Equip->active());
    click(window->Tab_Stone);
    EXPECT_FALSE(window->Panel_Equip->active());
    EXPECT_FALSE(window->stone2->object()->active()) << "the game has but one kind";
    click(window->btn);
    EXPECT_TRUE(sword->broken()) << "without a stone";
    MessageWindow::CloseWnd();
    giveStack("RestoreStone", 2);
    // The stones came into the bag while the window was open, so it has to be told to count again.
    // "2/1" means two owned and one needed.
    window->Invalidate();
    client.frames(2);
    EXPECT_EQ(window->stone1->getText(), "Restoring stone\n<color=#00FF66>2/1</color>");
    click(window->btn);
    EXPECT_FALSE(sword->broken());
    EXPECT_EQ(sword->durabilityDamaged, 0);
    EXPECT_EQ(player.team->inventory.countMaterial(5602), 1);
    EXPECT_TRUE(isDone());
    EXPECT_TRUE(agrees());
    // The sword is whole now, so a second press only gives the toast and the remaining stone is
    // kept.
    click(window->btn);
    EXPECT_EQ(toast(), "There is nothing to restore.");
    EXPECT_EQ(player.team->inventory.countMaterial(5602), 1);
}

TEST_F(ItemRestoreWindowTest, OtherSwordsMendItUntilThereAreEnough) {
    give("WornSword_A", 1);
    give("WornSword_A", 2);
    give("WornSword_C", 3);
    give("WornBow_C", 4);
    give("WornSword_A", 5, ItemFlag::Locked);
    damage(30);
    open();
    // Each old sword mends 20. One is too little for a damage of 30, two make 40 and cover it, and
    // so the third is not taken any more.
    tap(1);
    EXPECT_EQ(window->GetRecoverDurabilityTotal(), 20);
    tap(2);
    tap(3);
    EXPECT_FALSE(window->selectGrid->isSelected(3)) << "there are enough";
    click(window->Btn_Reset);
    EXPECT_EQ(window->selectGrid->GetSelectedCount(), 0);
    // Swords 1, 2 and 3 are left to choose from. The bow is another kind of weapon, and sword 5 is
    // locked.
    EXPECT_EQ(window->selectGrid->GetSelectableItems().size(), 3);
    click(window->Btn_RestoreByItems);
    EXPECT_EQ(toast(), "First choose what to use up.");
    click(window->Btn_AutoSelect);
    // The automatic choice stops as soon as the damage is covered, with two swords and 40 again.
    // That is why sword 3 survives.
    EXPECT_EQ(window->GetRecoverDurabilityTotal(), 40);
    click(window->Btn_RestoreByItems);
    EXPECT_EQ(sword->durabilityDamaged, 0);
    EXPECT_EQ(player.team->findItem(1), nullptr);
    EXPECT_TRUE(player.team->findItem(3));
    EXPECT_TRUE(isDone());
    EXPECT_EQ(window->selectGrid->GetSelectedCount(), 0);
    EXPECT_TRUE(agrees());
}

TEST_F(ItemRestoreWindowTest, ABrokenSwordTakesAllAtOnce) {
    give("WornSword_A", 1);
    damage(100);
    open();
    tap(1);
    click(window->Btn_RestoreByItems);
    EXPECT_EQ(toast(), "It is damaged. That takes more equipment.");
    NetMsg::RestoreItemByItems ask;
    ask.itemId = 9;
    // Sends the same id five times, past the window. If the server counted entries instead of
    // different items, one old sword would do for all.
    ask.materialItemIds = {1, 1, 1, 1, 1};
    EXPECT_EQ(player.refused(ask), "item.cannotrestore") << "the same one counts once";
    EXPECT_TRUE(player.theirs().findItem(1));
}

TEST_F(ItemRestoreWindowTest, ClosesWhenItsSwordIsGone) {
    damage(30);
    open();
    player.team->inventory.removeItem(9);
    WindowManager::Invalidate();
    client.frames(2);
    EXPECT_FALSE(window->isActive());
}

// Such as the copy that an answer brought.
TEST_F(ItemRestoreWindowTest, MendsTheSwordOfTheBagWhoeverOpensIt) {
    damage(100);
    giveStack("RestoreStone", 2);
    // The copy has the same id but is another object. The window must find the sword of the bag by
    // it: the answer mends that one, and the copy would stay broken.
    const auto copy = std::make_shared<ItemSchema>(*sword);
    window = WindowManager::open<ItemRestoreWindow>(false, copy);
    click(window->Tab_Stone);
    click(window->btn);
    EXPECT_TRUE(isDone());
    EXPECT_FALSE(window->mainItem()->broken());
    click(window->Tab_Equip);
    EXPECT_TRUE(window->selectGrid->GetSelectableItems().empty()) << "it is no material for itself";
}

TEST_F(ItemRestoreWindowTest, StaysClosedWhereBothWaysAreAndBringsBackWhatItCovered) {
    damage(30);
    WindowManager::open<ExtractWindow>();
    // Stones are closed throughout the test, equipment only as long as equip is true. With both
    // closed the window must not open at all; later the same object leaves one way open.
    struct : ContentLocks {
        bool equip = true;
        bool isLock(ContentLockType type, bool) override {
            return type == ContentLockType::ItemRestoreByStone ||
                   (equip && type == ContentLockType::ItemRestoreByEquipment);
        }
    } locks;
    leadTo({"ItemRestoreWindow"}, sword);
    client.wait(0.5f);
    EXPECT_EQ(toast(), "That is closed for now.");
    // The refused window must leave nothing behind: the extraction window that was open before is
    // still there, and the close button finds no restoration window to close.
    EXPECT_FALSE(WindowManager::isOpened<ItemRestoreWindow>(false)) << "nor in the list of the close button";
    EXPECT_TRUE(WindowManager::isOpened<ExtractWindow>());
    WindowManager::get<ExtractWindow>(false)->Close();
    locks.equip = false;
    open();
    EXPECT_TRUE(window->Tab_Equip->selected());
    EXPECT_FALSE(window->Tab_Stone->object()->active());
}

} // namespace
} // namespace game
