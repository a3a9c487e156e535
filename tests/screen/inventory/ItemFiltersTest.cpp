/*
 * Walks through the item filters for selling from the bag, for selling costumes and for what is
 * picked up in auto battle, with a picture at each stop. The fixture fills the bag in prepare(),
 * and its helpers find the filter in the scene, click in it and step down into its categories. The
 * tests depend on the order of their steps, since a category is named by its place in the grid
 * that is shown at that moment.
 */
#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/control/areas/AutoBattleWindow.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/bag/CostumeWindow.h"
#include "client/inventory/filter/ItemFilterOptionElement.h"
#include "client/inventory/filter/ItemFilterOptionWidget.h"
#include "client/inventory/filter/ItemFilterTab.h"
#include "client/ui/windows/Window.h"
#include "engine/objects/Scenes.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class ItemFilters : public PlayedScreen {
protected:
    ItemFilters() : PlayedScreen("WolfMeadow") {}

    void prepare() override {
        // The number is raised before use, so the five items get 9001 to 9005.
        uint64_t id = 9000;
        for (const char* each : {"FineSword_A", "WornShield_C", "WornSword_C", "CopperRing", "RavenWings"})
            addItem(each, ++id);
        for (const char* each : {"HealingPotion", "IronOre", "OakWood", "WolfPelt"}) addMaterial(each, 12);
    }
    // The frames before the click let a newly opened window settle, and those after it let the
    // click take effect, so callers can take a picture at once.
    void click(Component* control) {
        play.client.frames(2);
        play.client.click(control);
        play.client.frames(2);
    }
    // Stores a choice for one purpose by way of its text form, without any window. It has to be
    // called before the filter is opened for the choice to be there from the start.
    static void choose(ItemFilter::WidgetType purpose, std::string_view values) {
        ItemFilter filter;
        filter.deserialize(values);
        filter.save(purpose);
    }
    // Searches the scene anew at each call and does not check the result, so a filter widget must
    // exist by then.
    static ItemFilterOptionWidget& filter() { return *Scenes::find<ItemFilterOptionWidget>(); }
    // The index counts the elements of the grid as it is now. Two calls of open(0) therefore go
    // down two levels, into the first category and then into its first entry.
    void open(std::size_t category) {
        click(filter().categoryGrid->Objs()[category]->get<ItemFilterOptionElement>());
    }
};

TEST_F(ItemFilters, SellWhatIsInTheBag) {
    choose(ItemFilter::WidgetType::InventorySell,
           "Armor/C;Unidentified_C;Crusader;Archer;Wizard;Strengthen_0_5;Option_0;Option_1;\n"
           "Weapon/C;Crusader;Strengthen_0_5;Option_1;\nHPPotion/SmallHealingPotion;\nOre/IronOre;\n"
           "Plant/OakWood;\nLeather/WolfPelt;\n");
    InventoryWidget& bag = *WindowManager::open<CharacterWindow>()->inventory;
    click(bag.Btn_Sell);
    click(bag.filterTab);
    look("filter-sell");
    click(filter().btn_setting);
    look("filter-categories");
    open(0);
    open(0);
    look("filter-armour");
    // Two steps back undo the two open(0) calls, so that open(1) counts from the top level again.
    filter().Back();
    filter().Back();
    open(1);
    look("filter-usable");
    open(0);
    look("filter-potions");
    // The filter is closed and opened anew from its tab, which leaves the category pages before
    // the cart is filled by the button.
    filter().Close();
    click(bag.filterTab);
    click(filter().btn_autoTake);
    look("filter-cart");
}

TEST_F(ItemFilters, SellCostumes) {
    auto& wardrobe = *WindowManager::open<CostumeWindow>();
    click(wardrobe.Btn_Sell);
    look("filter-wardrobe");
    click(wardrobe.filterTab);
    click(filter().btn_setting);
    look("filter-costumes");
}

TEST_F(ItemFilters, TakeFindsApart) {
    click(play.control().autoBattle);
    look("filter-auto-battle");
    click(WindowManager::get<AutoBattleWindow>(false)->object()->getInTree<ItemFilterTab>());
    look("filter-nothing");
    click(filter().btn_setting);
    open(0);
    open(1); // jewellery: the longest words
    look("filter-finds");
}

} // namespace
} // namespace game
