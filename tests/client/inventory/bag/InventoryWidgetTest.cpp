/*
 * Exercises the bag in the character window: its tabs, sorting and filter, and above all the cart
 * for selling. The fixture gives both sides the same known contents, and tests then press places
 * in the grid and compare what is drawn with what the team owns. Things in the cart vanish from
 * the grid, so place(0) means another item after a successful tap. A sale is sent in pages of 20
 * items, and the cart is brought up to date as the answers come in.
 */
#include "client/inventory/bag/InventoryWidget.h"

#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "messages/inventory/SellItems.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

class InventoryWidgetTest : public PlayedBag {
protected:
    InventoryWidgetTest() {
        for (TeamInfo* each : bothSides(player)) {
            // Whatever stacks there are at first would disturb the counts below, so both sides are
            // emptied of them.
            each->inventory.stackables.clear();
            each->inventory.craftMaterials.clear();
        }
        give("WornShield_B", 901);
        give("WornSword_C", 902);
        give("FineSword_A", 903);
        give("WornBow_A", 904);
        give("RedCape", 905);
        giveStack("StarterBox", 2);
        giveStack("SmallHealingPotion", 7);
        giveStack("OakWood", 3);
        bag = WindowManager::open<CharacterWindow>()->inventory;
        client.frames(2);
    }
    InventoryWidget* bag = nullptr;

    static std::string nameOf(const InventoryWidget::Row& row) {
        return row ? EnumUtil<ItemType>::ToString(ItemType{row->itemType()}) : "-";
    }
    // What the first places show.
    std::string seen(std::size_t places) {
        // What was changed before is drawn in the coming frames, so the grid is read after them.
        client.frames(2);
        std::string all;
        for (SceneObject* each : bag->grid->Objs()) {
            if (places-- == 0) break;
            all += nameOf(each->get<ItemIconWidget>()->GetBelong()) + " ";
        }
        return all;
    }
    ItemIconWidget* place(std::size_t idx) const { return bag->grid->Objs().at(idx)->get<ItemIconWidget>(); }
};

TEST_F(InventoryWidgetTest, ListsByTabsAndPinsFirst) {
    EXPECT_EQ(seen(7), "FineSword_A WornBow_A WornSword_C WornShield_B StarterBox SmallHealingPotion - ");
    // The four numbers are read in a row: 6 in all, made of 4 pieces of equipment and 2
    // consumables, and 1 craft material, which has a bag of its own.
    EXPECT_EQ(bag->tmp_tabCountAll->text + bag->tmp_tabCountEquip->text + bag->tmp_tabCountConsumable->text +
                  bag->tmp_tabCountEtc->text,
              "6421")
        << "costumes are in the wardrobe";
    EXPECT_EQ(bag->fmtExpandInven->label()->text, "6 / 20");
    EXPECT_EQ(bag->fmtExpandCraftInven->text, "1 / 150");

    mine().findItem(901)->SetFixed(true);
    mine().inventory.findMaterial(itemNumber("StarterBox"))->SetFixed(true);
    // Turns the order round for what is not pinned; the pinned shield and box keep their places in
    // front.
    click(bag->Tab_SortDesc);
    EXPECT_EQ(seen(7), "WornShield_B StarterBox SmallHealingPotion WornSword_C WornBow_A FineSword_A - ")
        << "what is pinned stays";
    click(bag->Tab_SortDesc);
    click(bag->Tab_Equip);
    EXPECT_EQ(seen(5), "WornShield_B FineSword_A WornBow_A WornSword_C - ");
    click(bag->filter->tabs.at(2));
    EXPECT_EQ(seen(2), "WornShield_B - ");
    EXPECT_TRUE(bag->filter->tabs[2]->selected() && !bag->filter->tabs[0]->selected());
    click(bag->Tab_Consumable);
    EXPECT_EQ(seen(3), "StarterBox SmallHealingPotion - ");
    click(bag->Tab_Etc);
    EXPECT_EQ(seen(2), "OakWood - ");
    EXPECT_FALSE(bag->isEmpty());
    EXPECT_EQ(bag->count(), bag->itemEmptyCount);
    bag->itemEmptyCount = 1;
    // One row with at least one empty place asked for is rounded up to a line of 5.
    EXPECT_EQ(bag->count(), 5) << "a full line";
}

TEST_F(InventoryWidgetTest, PlacesThatWaitToBeDrawnIgnoreTaps) {
    bag->DoInvalidate();
    ASSERT_TRUE(bag->uiInvalidationQueue);
    EXPECT_FALSE(place(0)->GetBelong());
    place(0)->callback(*place(0)); // as a tap would
    EXPECT_FALSE(ItemDetailWindow::selectedBelong());
    client.frames(2);
    client.click(place(0));
    EXPECT_EQ(nameOf(ItemDetailWindow::selectedBelong()), "FineSword_A");
}

TEST_F(InventoryWidgetTest, SellsWhatIsInTheCart) {
    mine().findItem(902)->SetFlag(ItemFlag::Locked);
    const int64_t gold = mine().team.gold;
    click(bag->Btn_Sell);
    // The same place is tapped twice: the first sword leaves for the cart and the bow moves up.
    for (int i = 0; i < 2; ++i) click(place(0));
    click(place(0)); // the locked sword stays
    EXPECT_EQ(seen(5), "WornSword_C WornShield_B SmallHealingPotion - - ") << "nobody buys the box";
    click(place(2));
    auto* const asking = WindowManager::get<ItemSplitWidget>(false);
    ASSERT_TRUE(asking && asking->isActive());
    // 5 of 7 potions go into the cart, so the bag shows 2.
    asking->countSlider->setValue(5);
    asking->Confirm();
    client.frames(2);
    EXPECT_EQ(place(2)->tmp_num->text, "2") << "what is left of the stack";

    game.server.wire.answer<NetMsg::SellItems>(
        [](const auto& ask) { return refusal(&ask, "item.cannotsell"); });
    click(bag->sellWidget->Btn_Sell);
    EXPECT_EQ(bag->sellWidget->count(), 3);
    EXPECT_TRUE(mine().findItem(903));
    MessageWindow::CloseWnd();
    // An empty answer takes the refusal away, and the server handles the sale itself again.
    game.server.wire.answer<NetMsg::SellItems>({});
    for (TeamInfo* each : bothSides(player)) each->inventory.removeItem(904); // a pet has eaten it
    // 904 is still in the cart but no longer in the bag; the sale must go through for the others.
    click(bag->sellWidget->Btn_Sell);
    EXPECT_EQ(bag->sellWidget->count(), 0);
    EXPECT_FALSE(mine().findItem(903) || mine().findItem(904));
    EXPECT_EQ(mine().inventory.countMaterial(itemNumber("SmallHealingPotion")), 2);
    EXPECT_GT(mine().team.gold, gold);
    EXPECT_EQ(mine().team.gold, player.theirs().team.gold);
    click(bag->Btn_Sell);
    EXPECT_FALSE(bag->isSelling());
}

TEST_F(InventoryWidgetTest, WhatIsSoldLeavesTheCartWithItsPage) {
    using NetMsg::SellItems;
    bag->OnSell();
    // 22 items make a page of 20 and one of 2: ids up to 1019 are sold with the first, and the
    // refused second leaves 1020 and 1021 in the cart.
    for (uint64_t id = 1000; id < 1022; ++id) bag->sellWidget->addItem(give("WornSword_C", id));
    int pages = 0;
    game.server.wire.answer<SellItems>([&](const SellItems& ask) -> std::shared_ptr<NetMsgResult> {
        if (++pages == 2) return refusal(&ask, "item.cannotsell");
        return std::make_shared<SellItems::Result>(&ask);
    });
    click(bag->sellWidget->Btn_Sell);
    EXPECT_EQ(pages, 2);
    EXPECT_EQ(bag->sellWidget->count(), 2);
    EXPECT_FALSE(mine().findItem(1019));
    EXPECT_TRUE(mine().findItem(1020));
}

// The player goes on while the server takes its time.
TEST_F(InventoryWidgetTest, SellsOnlyWhatWasInTheCart) {
    using NetMsg::SellItems;
    for (const bool isClosed : {false, true}) {
        bag->OnSell();
        for (uint64_t id = 0; id < 22; ++id)
            bag->sellWidget->addItem(give("WornSword_C", (isClosed ? 2000 : 1000) + id));
        int pages = 0;
        game.server.wire.answer<SellItems>([&](const SellItems& ask) {
            // While the first page is on its way the player either closes the cart, which stops
            // the second page, or adds 903, which must not be sold along with the rest.
            if (++pages == 1) isClosed ? bag->OnSell() : bag->sellWidget->addItem(mine().findItem(903));
            return std::make_shared<SellItems::Result>(&ask);
        });
        click(bag->sellWidget->Btn_Sell);
        EXPECT_EQ(pages, isClosed ? 1 : 2);
        EXPECT_TRUE(mine().findItem(903));
        if (!isClosed) EXPECT_EQ(bag->sellWidget->count(), 1);
        // OnSell opens and closes by turns. Left open here, the cart would be closed by the call
        // that begins the next round.
        if (bag->isSelling()) bag->OnSell();
    }
}

TEST_F(InventoryWidgetTest, TheCartHoldsNoMoreThanTheBag) {
    // Giving 0 adds nothing and returns the stack of 7 that is there.
    const auto potions = giveStack("SmallHealingPotion", 0);
    bag->OnSell();
    bag->sellWidget->addMaterial(potions, 9); // he had so many when he was asked
    EXPECT_EQ(bag->sellWidget->GetItemList().Get(0)->num(), 7);
}

// After a lost line the character is the same, but all that he has was read anew.
TEST_F(InventoryWidgetTest, TheCartKnowsItsStacksAfterALostLine) {
    const auto potions = giveStack("SmallHealingPotion", 0);
    bag->OnSell();
    bag->sellWidget->addMaterial(potions, 5);
    // New objects of the same type and number take the place of the old ones, so the cart cannot
    // tell a stack by its pointer.
    for (auto& each : mine().inventory.stackables) each = std::make_shared<MaterialSchema>(*each);
    const auto now = mine().inventory.findMaterial(potions->type());
    bag->sellWidget->addMaterial(now, 2);
    // 5 and 2 make one entry of 7, and nothing of the stack is left to show.
    EXPECT_EQ(bag->sellWidget->count(), 1);
    EXPECT_EQ(bag->sellWidget->filterMaterial(*now, now->num), 0);
}

TEST_F(InventoryWidgetTest, SellsWhatIsShownInDetail) {
    click(place(0));
    click(Scenes::find<ItemDetailWindow>()->Btn_Sell);
    EXPECT_TRUE(bag->isSelling());
    ASSERT_EQ(bag->sellWidget->count(), 1);
    EXPECT_EQ(bag->sellWidget->GetItemList().Get(0)->item, mine().findItem(903));
}

TEST_F(InventoryWidgetTest, AsksBeforePreciousThingsAreSold) {
    // Strengthening of 12 is past the limit of 10, and slot grades count from 0, so 3 stands for
    // four slots.
    mine().findItem(903)->strengthen = 12;
    mine().findItem(904)->optionSlotGrade = 3;
    click(bag->Btn_Sell);
    for (int i = 0; i < 2; ++i) click(place(0));
    click(bag->sellWidget->Btn_Sell);
    ASSERT_TRUE(MessageWindow::isMessageWindowActive());
    EXPECT_EQ(messageText(),
              "This includes precious things: four option slots, strengthened to +10 or more. Sell them all "
              "the same?");
    EXPECT_TRUE(mine().findItem(903));
    MessageWindow::GetMessageWindow()->OnYes();
    EXPECT_TRUE(client.until([] { return !mine().findItem(903); }, 1));
}

} // namespace
} // namespace game
