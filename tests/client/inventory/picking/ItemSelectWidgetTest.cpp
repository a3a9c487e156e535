/*
 * Drives the list of a bag's contents beside a selling cart through a real window, by tapping
 * cells and reading both grids back as text. The window stands between the two: it asks the cart
 * how much of each thing is still on offer, puts what was tapped into the cart and redraws. Bag,
 * list and cart must therefore agree after every choice. Taps go by position, and a thing that is
 * used up leaves the list, so the positions in a test depend on the taps before them.
 */
#include "client/inventory/picking/ItemSelectWidget.h"

#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/inventory/selling/SellWidget.h"
#include "client/ui/toasts/Toast.h"
#include "data/items/ItemData.h"
#include "data/items/ItemSlotType.h"
#include "engine/templates/Authored.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// A shop: the bag beside a cart.
class CartWindow : public WidgetWindow,
                   public ItemSelectWidget::Handler<ItemSchema>,
                   public ItemSelectWidget::Handler<MaterialSchema> {
public:
    Ref<ItemSelectWidget> select;
    Ref<SellWidget> cart;
    bool allAtOnce = false;

    int32_t filter(const ItemSchema& item) override { return cart->filterItem(item); }
    // Gets the whole stack and answers what is left of it: with 4 of 10 potions in the cart, the
    // list shows 6.
    int32_t filter(const MaterialSchema& mat) override { return cart->filterMaterial(mat, mat.num); }
    void onSelected(const std::shared_ptr<ItemSchema>& item) override {
        cart->addItem(item);
        InvalidateNow();
    }
    void onSelected(const std::shared_ptr<MaterialSchema>& mat) override {
        // Here num is the amount that was chosen, not the stack in the bag: confirming 4 of 10
        // potions puts 4 in the cart.
        cart->addMaterial(mat, mat->num);
        InvalidateNow();
    }
    bool isSelectedOnlyOne(const ItemSchema&) override { return false; }
    // True hands over the whole stack at once, false lets the list ask for a number first.
    bool isSelectedOnlyOne(const MaterialSchema&) override { return allAtOnce; }
    void DoInvalidate() override { select->DoInvalidate(); }
    COMPONENT
};
AUTHORED(CartWindow, WidgetWindow, select, cart)

class ItemSelectWidgetTest : public testing::Test {
protected:
    // Members are built from top to bottom and destroyed in reverse, so the data is there before
    // the client and outlives it.
    const SampleData data;
    TestClient client;
    CartWindow* shop = nullptr;

    ItemSelectWidgetTest() {
        Session::getTeamInfo()->team.raceType = "Crusader";
        client.texts.set("windownames", "CartWindow", "Shop");
        // For items the second argument is the id that findItem takes, for materials the amount.
        // Item 1 is the plain sword, which is worn below, and item 2 the one with +12.
        addItem("WornSword_C", 1);
        addItem("WornSword_C", 2)->strengthen = 12;
        addItem("RedCape", 3);
        addMaterial("SmallHealingPotion", 10);
        addMaterial("OakWood", 7);
        auto& bag = Session::getTeamInfo()->inventory;
        bag.equip(bag.findItem(1), ItemSlotType::Equip_Weapon);
        shop = WindowManager::open<CartWindow>();
        shop->cart->Show(true);
        offer(true);
        shop->select->Show(true);
        client.frames(1);
    }
    // The window is passed twice, as handler for items and as handler for materials. An empty
    // handler leaves its kind out of the list.
    void offer(bool includeEquiped, const TabMenu* tab = nullptr) {
        shop->select->SetHandler(tab, shop, shop, includeEquiped);
    }
    // Writes the cells in grid order, each followed by a blank, as in "WornSword_C+12
    // SmallHealingPotion*10 ". The plus sign comes from the label, the star is added here.
    static std::string thingsIn(SmartGrid& grid) {
        std::string all;
        for (const SceneObject* each : grid.Objs()) {
            const auto& icon = *each->get<ItemIconWidget>();
            if (!each->activeSelf() || icon.itemType() == ItemType::None) continue;
            all += toText(icon.itemType());
            if (icon.tmp_strengthen->object()->active()) all += icon.tmp_strengthen->text;
            if (icon.tmp_num->object()->active()) all += "*" + icon.tmp_num->text;
            all += " ";
        }
        return all;
    }
    std::string offered() const { return thingsIn(*shop->select->grid); }
    std::string chosen() const { return thingsIn(*shop->cart->grid); }
    // The place counts all cells of the grid from 0. The frame before lets earlier changes be
    // drawn, else the cell could still hold the former thing; the two after let both grids follow.
    void tap(SmartGrid& grid, std::size_t place) {
        client.frames(1);
        const auto* const icon = grid.Objs()[place]->get<ItemIconWidget>();
        const_cast<ItemIconWidget*>(icon)->callback(const_cast<ItemIconWidget&>(*icon));
        client.frames(2);
    }
    void tapBag(std::size_t place) { tap(*shop->select->grid, place); }
    // The pointer is not checked, so this is used only after a tap that asks for a number.
    static ItemSplitWidget& question() { return *WindowManager::get<ItemSplitWidget>(false); }
    void confirm(int32_t count) {
        question().countSlider->setValue(count);
        client.click(question().Btn_Confirm);
        client.frames(2);
    }
};

TEST_F(ItemSelectWidgetTest, ListsWhatTheWindowOffers) {
    ItemSelectWidget& select = *shop->select;
    EXPECT_EQ(offered(), "WornSword_C WornSword_C+12 RedCape SmallHealingPotion*10 OakWood*7 ");
    EXPECT_EQ(select.count(), 20) << "the others are empty";
    Label& number = *Templates::make<Label>("Label", client.canvas());
    select.tmp_tabCountEquip = &number;
    // The list has to work without one of its tabs.
    select.Tab_Costume = nullptr;
    offer(true);
    // Both swords count, the worn one too; the cape belongs to another tab.
    EXPECT_EQ(number.text, "2");
    offer(false, select.Tab_Equip);
    EXPECT_EQ(offered(), "WornSword_C+12 ");
    client.click(select.Tab_Consume);
    client.frames(2);
    EXPECT_EQ(offered(), "SmallHealingPotion*10 ");

    // Without a tab all kinds come back, although the consumables were open before.
    select.SetHandler(nullptr, {}, shop, true);
    EXPECT_EQ(offered(), "SmallHealingPotion*10 OakWood*7 ");
    select.SetHandler(nullptr, shop, {}, false);
    EXPECT_EQ(offered(), "WornSword_C+12 RedCape ");
}

TEST_F(ItemSelectWidgetTest, EmptyPlacesAreExplained) {
    const SceneObject& nothing = *shop->select->grid->nothing;
    EXPECT_FALSE(nothing.active());
    shop->select->SetHandler(nullptr, {}, {}, false);
    EXPECT_TRUE(nothing.active());
}

TEST_F(ItemSelectWidgetTest, NoMoreCanBeChosenThanTheBagHolds) {
    // Place 3 holds the potions, behind two swords and the cape.
    tapBag(3);
    EXPECT_TRUE(question().isActive());
    EXPECT_EQ(question().countSlider->value(), 10);
    confirm(4);
    EXPECT_EQ(chosen(), "SmallHealingPotion*4 ");
    EXPECT_EQ(offered(), "WornSword_C WornSword_C+12 RedCape SmallHealingPotion*6 OakWood*7 ");

    tapBag(3);
    EXPECT_EQ(question().countSlider->maxValue(), 6);
    // The bag shrinks to 7 while the question still allows 6. With the 4 in the cart that would
    // make 10, so the cart ends at 7.
    Session::getTeamInfo()->inventory.removeMaterial(itemNumber("SmallHealingPotion"), 3);
    confirm(6);
    EXPECT_EQ(chosen(), "SmallHealingPotion*7 ") << "he has drunk three meanwhile";
    EXPECT_EQ(offered(), "WornSword_C WornSword_C+12 RedCape OakWood*7 ");

    shop->allAtOnce = true;
    // The potions are all in the cart and have left the list, so place 3 is now the wood.
    tapBag(3);
    EXPECT_EQ(chosen(), "SmallHealingPotion*7 OakWood*7 ") << "without a question";
}

TEST_F(ItemSelectWidgetTest, LeavesLockedThingsAndKeepsTheRightOneInTheCart) {
    client.frames(3); // the first shop of a run draws the bag once more
    Session::getTeamInfo()->inventory.unequip(ItemSlotType::Equip_Weapon); // nobody sells what he wears
    Session::getTeamInfo()->inventory.lockItem(*Session::getTeamInfo()->inventory.findItem(1), true);
    tapBag(0);
    EXPECT_EQ(chosen(), "");
    Session::getTeamInfo()->inventory.lockItem(*Session::getTeamInfo()->inventory.findItem(1), false);
    // The first tap takes the plain sword out of the list and the strengthened one moves up to
    // place 0, so the same place is tapped twice.
    tapBag(0);
    tapBag(0);
    EXPECT_EQ(chosen(), "WornSword_C WornSword_C+12 ");
    EXPECT_EQ(shop->cart->tmp_sellTotalGold->text, "80");
    // Both swords have the same type, so taking one out by type alone could remove the wrong one.
    tap(*shop->cart->grid, 1);
    EXPECT_EQ(chosen(), "WornSword_C ") << "the one that was tapped goes";
    EXPECT_EQ(offered(), "WornSword_C+12 RedCape SmallHealingPotion*10 OakWood*7 ");
}

} // namespace
} // namespace game
