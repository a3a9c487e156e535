/*
 * Follows saved filters to where they act: filling the sell cart from the bag or the wardrobe, and
 * taking apart what the hero finds while hunting. The cart tests store a filter first, open the
 * options by the tab and let btn_autoTake pick the matching things. The hunt sets its filter by
 * hand in the options of the auto battle window, then lets the hero fight and counts the swords on
 * both sides.
 */
#include "client/inventory/filter/ItemFilterTab.h"

#include "client/app/modules/ModuleManager.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/control/areas/AutoBattleWindow.h"
#include "client/inventory/AutoDestoryManager.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/bag/CostumeWindow.h"
#include "client/inventory/filter/ItemFilterOptionElement.h"
#include "client/inventory/filter/ItemFilterOptionWidget.h"
#include "client/ui/windows/Window.h"
#include "data/rewards/RewardTable.h"
#include "messages/inventory/SellItems.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

// Stores a filter as if the player had saved it in the options. The text has one line for each
// kind, such as "Ore/IronOre;", and goes to the hero of the current session, so one must be
// playing.
void choose(ItemFilter::WidgetType purpose, std::string_view values) {
    ItemFilter filter;
    filter.deserialize(values);
    filter.save(purpose);
}

class ItemFilterTabTest : public PlayedBag {
protected:
    void fillCart(ItemFilterTab* tab) {
        click(tab);
        click(Scenes::find<ItemFilterOptionWidget>()->btn_autoTake);
    }
};

TEST_F(ItemFilterTabTest, FillsTheCartFromTheBag) {
    // Of the things given below, sword 901, the potions and the ore fit. Sword 902 is locked, 903
    // has another grade, and wood is no ore.
    choose(ItemFilter::WidgetType::InventorySell,
           "Weapon/C;Crusader;Strengthen_0_5;Option_1;\nHPPotion/HealingPotion;\nOre/IronOre;\n");
    give("WornSword_C", 901);
    give("WornSword_C", 902, ItemFlag::Locked);
    give("WornSword_B", 903);
    giveStack("HealingPotion", 7);
    giveStack("IronOre", 3);
    giveStack("OakWood", 3);
    InventoryWidget& bag = *WindowManager::open<CharacterWindow>()->inventory;
    click(bag.Btn_Sell);
    EXPECT_TRUE(bag.filterTab->selected());
    fillCart(bag.filterTab);
    // A stack counts as one entry, whatever its size.
    EXPECT_EQ(bag.sellWidget->count(), 3);
    fillCart(bag.filterTab);
    EXPECT_EQ(bag.sellWidget->count(), 3) << "all of it is there already";

    const int64_t gold = mine().team.gold;
    click(bag.sellWidget->Btn_Sell);
    // The sword brings 40, seven potions 28 and three ores 12, which makes 80; stacks are sold
    // whole.
    EXPECT_EQ(mine().team.gold, gold + 40 + 7 * 4 + 3 * 4);
    EXPECT_FALSE(mine().findItem(901));
    EXPECT_TRUE(mine().findItem(902) && mine().findItem(903));
    EXPECT_TRUE(agrees());
}

TEST_F(ItemFilterTabTest, FillsTheCartFromTheWardrobe) {
    // Only the kind of the lantern is chosen, so the wings must still be there after the sale.
    choose(ItemFilter::WidgetType::CostumeSell, "CostumeKindType/CostumeWiestNormal;\n");
    give("Lantern", 901);
    give("RavenWings", 902);
    auto& wardrobe = *WindowManager::open<CostumeWindow>();
    click(wardrobe.Btn_Sell);
    fillCart(wardrobe.filterTab);
    click(wardrobe.sellWidget->Btn_Sell);
    EXPECT_FALSE(mine().findItem(901));
    EXPECT_TRUE(mine().findItem(902));
    EXPECT_TRUE(agrees());
}

TEST_F(ItemFilterTabTest, FindsGoAlsoWhenTheBagHasNoRoom) {
    player.theirs().tempInventory.addItem(makeItem("WornSword_C", 905));
    NetMsg::AutoDestroyItem request;
    request.targetItemUId = 905;
    player.ask(request);
    EXPECT_TRUE(player.theirs().tempInventory.belongs.empty());
    // The same request again names an item that no longer exists, and it must be refused with a
    // reason.
    EXPECT_NE(player.refused(request), "") << "it is gone";
}

// Wolves carry swords, for once.
class Hunt : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "Crusader", 12};
    RewardData& loot = changeable(*Data::RewardTable()->Get("Drop_Wolf"));
    // Copied before the constructor changes the row. The table is shared, so the destructor has to
    // put the old loot back.
    const std::vector<RewardItem> before = loot.items;

    Hunt() {
        play.ui().start(ModuleManager::AddModule<AutoDestoryManager>());
        loot.items.resize(1);
        loot.items[0].itemType = itemType("WornSword_C");
        loot.items[0].prob = 1;
    }
    ~Hunt() override { loot.items = before; }

    void click(Component* control) {
        play.client.frames(2);
        play.client.click(control);
        play.client.frames(2);
    }
    // Opens the auto battle window and the filter behind its tab. fights() presses a button of
    // that same window, so this has to run first.
    ItemFilterOptionWidget& openFilter() {
        click(play.control().autoBattle);
        auto* const window = WindowManager::get<AutoBattleWindow>(false);
        click(window->object()->getInTree<ItemFilterTab>());
        return *Scenes::find<ItemFilterOptionWidget>();
    }
    // Lets the hero hunt by himself until that is so.
    bool fights(const std::function<bool()>& isOver) {
        click(WindowManager::get<AutoBattleWindow>(false)->m_btnConfirm);
        // Gives up at the limit and returns false, so a hunt without success fails the expectation
        // instead of running on.
        return play.client.until(isOver, 200);
    }
    // Counts by item number, for the client's team as well as for the other side's.
    static int swords(const TeamInfo& team) {
        return static_cast<int>(std::ranges::count(team.inventory.items, itemNumber("WornSword_C"),
                                                   [](const auto& each) { return each->type; }));
    }
};

TEST_F(Hunt, FindsAreTakenApart) {
    auto& filter = openFilter();
    click(filter.btn_setting);
    click(filter.categoryGrid->Objs()[0]->get<ItemFilterOptionElement>()); // equipment
    click(filter.categoryGrid->Objs()[2]->get<ItemFilterOptionElement>()); // weapons
    click(filter.tab_rankAllCheck);
    click(filter.tab_classAllCheck);
    click(filter.tab_optionSlotAllCheck);
    // No strengthen level was tapped, though the selling options refuse to save without one; here
    // saving has to work all the same.
    click(filter.btn_settingSave_2);
    filter.Close();
    const int64_t exp = mine().team.exp;
    // Gained experience proves that a wolf fell. Without it, having no swords would say nothing.
    EXPECT_TRUE(fights([&] { return mine().team.exp > exp; }));
    // Leaves time for the find to arrive and be taken apart before the swords are counted.
    play.client.frames(60);
    EXPECT_EQ(swords(mine()), 0);
    EXPECT_EQ(swords(play.player.theirs()), 0);

    click(play.control().autoBattle); // he stops
    auto& again = openFilter();
    click(again.btn_autoTake); // keeps everything from now on
    again.Close();
    // Also proves that the wolves do drop swords, so the zero above was the filter's doing.
    EXPECT_TRUE(fights([&] { return swords(mine()) > 0; }));
}

} // namespace
} // namespace game
