/*
 * Drives the filter options through clicks, from the summary page over the categories down to the
 * values, and reads the labels back from the grids. A tab opens the window for one purpose, and
 * that purpose decides which pages and values are offered. Choices stay within the page until they
 * are saved, after which ItemFilter::saved returns them as text. Cancelling or going back leaves
 * the stored filter alone.
 */
#include "client/inventory/filter/ItemFilterOptionWidget.h"

#include "client/inventory/filter/ItemFilterOptionElement.h"
#include "client/inventory/filter/ItemFilterTab.h"
#include "client/ui/windows/Window.h"
#include "engine/objects/Scenes.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

using WidgetType = ItemFilter::WidgetType;
using Page = ItemFilterOptionWidget::Page;

class ItemFilterOptionWidgetTest : public testing::Test {
protected:
    TestClient client;
    const SampleData data;

    // Filters are stored by team id, so the hero gets one before anything is saved.
    ItemFilterOptionWidgetTest() { mine().team.Id = 7; }

    // Opens the options by the tab that leads to them.
    ItemFilterOptionWidget& open(WidgetType purpose) {
        auto* const tab = Templates::make<ItemFilterTab>("Ui/Widgets/ItemFilterTab",
                                                         WindowManager::instance()->root->object());
        // The purpose has to be set before the click, because the options open for whatever the
        // tab holds then.
        tab->widgetType = purpose;
        client.frames(1);
        client.click(tab);
        client.frames(2);
        return *Scenes::find<ItemFilterOptionWidget>();
    }
    // Leaves out inactive objects, so that indices and counts refer to what the player sees.
    static std::vector<ItemFilterOptionElement*> cells(const SmartGrid& grid) {
        std::vector<ItemFilterOptionElement*> found;
        for (SceneObject* const each : grid.Objs()) {
            if (each->active()) found.push_back(each->get<ItemFilterOptionElement>());
        }
        return found;
    }
    // Joins the visible labels in grid order with a bar after each, as in "Weapons|Armour|". One
    // comparison thus covers wording, order and number.
    static std::string names(const SmartGrid& grid) {
        std::string all;
        for (const auto* const each : cells(grid)) all += each->tmpIconText->text + "|";
        return all;
    }
    // Finds the visible cell with exactly this label and taps its check box, or the cell itself
    // where it has none. A missing label fails the test but does not stop it.
    void tap(const SmartGrid& grid, const char* name) {
        for (auto* const each : cells(grid)) {
            if (each->tmpIconText->text != name) continue;
            client.click(each->tabCheck ? static_cast<Component*>(each->tabCheck.get()) : each);
            // Leaves after the first match, since the tap may have filled the grid with other
            // cells.
            return client.frames(1);
        }
        ADD_FAILURE() << name << " is not among " << names(grid);
    }
    void click(Component* control) {
        client.click(control);
        client.frames(1);
    }
};

TEST_F(ItemFilterOptionWidgetTest, EquipmentToSellIsChosenInFourGroups) {
    auto& filter = open(WidgetType::InventorySell);
    EXPECT_EQ(filter.tmp_title->text, "Quick selling");
    EXPECT_TRUE(filter.mainGrid->nothing->active());
    click(filter.btn_setting);
    EXPECT_EQ(names(*filter.categoryGrid), "Equipment|Usable things|Materials|");
    // The same grid serves both levels: the first tap replaces the groups by the kinds of
    // equipment, the second opens the page of weapons.
    tap(*filter.categoryGrid, "Equipment");
    tap(*filter.categoryGrid, "Weapons");
    EXPECT_EQ(filter.tmp_title->text, "Weapons");
    EXPECT_EQ(names(*filter.classGrid), "Weapons: Crusader|Weapons: Archer|Weapons: Wizard|");

    // Grade, class and option slots are chosen, but the strengthen group is left empty on purpose.
    // Saving must then show a message, stay on the page and store nothing.
    tap(*filter.rankGrid, "Weapons C");
    tap(*filter.classGrid, "Weapons: Archer");
    click(filter.tab_optionSlotAllCheck);
    click(filter.btn_settingSave_2);
    ASSERT_TRUE(MessageWindow::isMessageWindowActive()) << "no strengthen level is chosen";
    EXPECT_EQ(filter.currentPage(), Page::ItemType_2);
    EXPECT_TRUE(ItemFilter::saved(WidgetType::InventorySell).empty());
    MessageWindow::GetMessageWindow()->OnOk();
    client.frames(2);
    tap(*filter.strengthenGrid, "Weapons +0 to +5");
    click(filter.btn_settingSave_2);
    // One line holds the kind, a slash and the values, each closed by a semicolon. They run in the
    // order grade, class, strengthen, options, and the toggle for all slots is written out as its
    // five single values.
    EXPECT_EQ(ItemFilter::saved(WidgetType::InventorySell).serialize(),
              "Weapon/C;Archer;Strengthen_0_5;Option_0;Option_1;Option_2;Option_3;Option_4;\n");
    // Saving leads one level up, to the kinds of equipment, so it takes two more steps back to
    // reach the summary.
    EXPECT_EQ(names(*filter.categoryGrid), "Armour|Jewellery|Weapons|");
    click(filter.btn_back);
    click(filter.btn_back);
    EXPECT_EQ(filter.currentPage(), Page::Main);
    // One cell for each saved value: C, Archer, Strengthen_0_5 and the five options make eight.
    EXPECT_EQ(cells(*filter.mainGrid).size(), 8u);
}

TEST_F(ItemFilterOptionWidgetTest, AllTogglesFollowWhatIsChosen) {
    auto& filter = open(WidgetType::InventorySell);
    click(filter.btn_setting);
    tap(*filter.categoryGrid, "Usable things");
    tap(*filter.categoryGrid, "Healing potions");
    tap(*filter.itemTypeGrid, "Healing potion");
    EXPECT_FALSE(filter.tab_allCheck->selected());
    // Only cells that are still off are clicked, because a second click would take the choice
    // back.
    for (auto* const cell : cells(*filter.itemTypeGrid)) {
        if (!cell->tabCheck->selected()) click(cell->tabCheck);
    }
    EXPECT_TRUE(filter.tab_allCheck->selected());
    // With everything chosen the toggle clears the list, and the next click fills it again.
    click(filter.tab_allCheck);
    EXPECT_FALSE(cells(*filter.itemTypeGrid)[0]->tabCheck->selected());
    click(filter.tab_allCheck);
    EXPECT_TRUE(cells(*filter.itemTypeGrid)[0]->tabCheck->selected());
    click(filter.btn_cancel);
    EXPECT_EQ(filter.currentPage(), Page::Category) << "of usable things";
    tap(*filter.categoryGrid, "Healing potions");
    EXPECT_FALSE(filter.tab_allCheck->selected()) << "it was not saved";
}

// However often he goes back.
TEST_F(ItemFilterOptionWidgetTest, GoingBackEndsAtTheSummary) {
    auto& filter = open(WidgetType::InventorySell);
    click(filter.btn_setting);
    // The first step already leaves the categories. The other two calls find nothing more to
    // leave, and they must not spoil the next opening.
    filter.Back();
    filter.Back();
    filter.Cancel();
    EXPECT_EQ(filter.currentPage(), Page::Main);
    click(filter.btn_setting);
    tap(*filter.categoryGrid, "Materials");
    tap(*filter.categoryGrid, "Ores");
    EXPECT_EQ(filter.currentPage(), Page::ItemType);
    EXPECT_EQ(names(*filter.itemTypeGrid), "Iron ore|");
}

TEST_F(ItemFilterOptionWidgetTest, OnlyKnownThingsAreNamedAndHaveAnIcon) {
    using CategoryType = ItemFilter::CategoryType;
    // A name without an entry gives an empty result, which the caller can test, rather than a path
    // to a picture that does not exist.
    for (const auto type : {CategoryType::Pet, CategoryType::Vehicle, CategoryType::Consumable})
        EXPECT_FALSE(ItemFilterOptionElement::GetIconPath(type, "Nothing")) << toText(type);
    EXPECT_TRUE(ItemFilterOptionElement::GetIconPath(CategoryType::Consumable, "Exp_1"));
    EXPECT_EQ(ItemFilterOptionElement::labelOf(CategoryType::HPPotion, "OldPotion"), "")
        << "the tables lack it";
}

TEST_F(ItemFilterOptionWidgetTest, LabelsHaveNoTags) {
    // Tags are removed from the left until a closing bracket stands before the next opening one.
    // "<b>A</b> > 5 <i>" loses two tags and becomes "A > 5 <i>", where the lone bracket comes
    // first and the rest stays. For the same reason "Lv. > 5 <b>A</b>" is not changed at all.
    const std::pair<const char*, const char*> cases[] = {{"<color=#ff0000>Ring</color>", "Ring"},
                                                         {"a <b>c</b> d", "a c d"},
                                                         {"Lv. > 5 <b>A</b>", "Lv. > 5 <b>A</b>"},
                                                         {"<b>A</b> > 5 <i>", "A > 5 <i>"},
                                                         {"3 < 5", "3 < 5"},
                                                         {"", ""}};
    for (const auto& [text, plain] : cases) EXPECT_EQ(ItemFilterOptionElement::StringTagRemove(text), plain);
}

TEST_F(ItemFilterOptionWidgetTest, EachPurposeHasItsOwnWay) {
    // These two purposes skip the categories and offer their values at once.
    const std::pair<WidgetType, const char*> lists[] = {
        {WidgetType::CostumeSell, "Wings and capes|On the belt|"},
        {WidgetType::PetSell,
         "Grade C|Grade B|Grade A|Grade S|"
         "Grade RS|Grade U|Grade UR|"}};
    for (const auto& [purpose, offered] : lists) {
        auto& filter = open(purpose);
        click(filter.btn_setting);
        EXPECT_EQ(names(*filter.itemTypeGrid), offered);
        click(cells(*filter.itemTypeGrid).back()->tabCheck); // the last one comes last all the same
        // One value is on already, so the toggle adds the others. The summary must follow the
        // order of the list and not that of the clicks.
        click(filter.tab_allCheck);
        click(filter.btn_settingSave);
        EXPECT_EQ(filter.currentPage(), Page::Main);
        EXPECT_EQ(names(*filter.mainGrid), offered);
        filter.Close();
        client.frames(2);
        // open() searches for the window by type, so the old one is destroyed lest the next round
        // finds it.
        filter.object()->destroy();
        client.frames(1);
    }
    auto& filter = open(WidgetType::PetLevelUp);
    click(filter.btn_setting);
    EXPECT_EQ(names(*filter.categoryGrid), "Armour|Jewellery|Weapons|Usable things|");
    tap(*filter.categoryGrid, "Usable things");
    tap(*filter.itemTypeGrid, "Pet food 2");
    click(filter.btn_settingSave);
    EXPECT_EQ(filter.currentPage(), Page::Category);
    // The label "Pet food 2" is stored under its value name, Exp_2. Here usable things lead
    // straight to the values, without a second level of categories.
    EXPECT_EQ(ItemFilter::saved(WidgetType::PetLevelUp).serialize(), "Consumable/Exp_2;\n");
    filter.Back();
    EXPECT_EQ(filter.currentPage(), Page::Main);
}

} // namespace
} // namespace game
