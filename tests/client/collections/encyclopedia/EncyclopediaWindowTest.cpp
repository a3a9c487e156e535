/*
 * Plays the encyclopedia window by clicks and checks both the list of entries and the detail page
 * beside it. The fixture opens the window through the menu before each of its tests, and its
 * helpers find tabs, filters and rows by the text they show, so the expectations hang on names in
 * the data tables. The tests then follow a choice from tab to list to page and look at what stays
 * chosen when something else changes. The last test stands apart from the fixture, because it must
 * exchange a table before the window opens.
 */
#include "client/collections/encyclopedia/EncyclopediaWindow.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/collections/encyclopedia/EncyclopediaDetailWidgets.h"
#include "client/collections/encyclopedia/EncyclopediaListItem.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/inventory/details/ItemAbilityWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/inventory/sources/AcquirableListWidget.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/windows/Window.h"
#include "data/encyclopedia/EncyclopediaEquipTable.h"
#include "data/encyclopedia/EncyclopediaVehicleTable.h"
#include "data/items/ItemData.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/client/ShownRows.h"

namespace game {
namespace {

using testing::ElementsAre;

class EncyclopediaWindowTest : public PlayedBag {
protected:
    EncyclopediaWindow* window = nullptr;

    void SetUp() override { open(); }
    void open() {
        click(WindowManager::open<MenuWindow>()->Btn_Encyclopedia);
        // The button opens the window, so it is looked up afterwards. Each call of open sets the
        // pointer anew, which the test that closes and reopens relies on.
        window = WindowManager::get<EncyclopediaWindow>(false);
    }
    // Clicks the first tab with exactly this text and returns at once. Without a match the test is
    // marked as failed but runs on, so later checks can fail in its wake.
    void choose(const TabMenuGroupWidget& bar, const std::string& text) {
        for (TabMenu* const each : bar.object()->allInTree<TabMenu>(false)) {
            if (each->getText() == text) return click(each);
        }
        ADD_FAILURE() << "no tab " << text;
    }
    // Keeps the order of the rows, so comparing with ElementsAre also checks how the list is
    // sorted.
    std::vector<std::string> listed() const {
        std::vector<std::string> names;
        for (const auto* const row : rowsOf<EncyclopediaListItem>(*window->itemListGrid))
            names.push_back(row->title->text);
        return names;
    }
    void pickFilter(const std::string& text) {
        click(window->Btn_Filter);
        for (auto* const each : rowsOf<EncyclopediaFilterItem>(*window->subfilters)) {
            if (each->title->text == text) return click(each);
        }
        ADD_FAILURE() << "no filter " << text;
    }
};

TEST_F(EncyclopediaWindowTest, TellsOfPetsAndWhereTheyAre) {
    ASSERT_TRUE(window && window->isActive());
    EXPECT_THAT(listed(), ElementsAre("Owl"));
    EXPECT_EQ(window->detailPVC->title->text, "Owl");
    choose(*window->subtabs, "B");
    EXPECT_EQ(window->detailPVC->title->text, "Fox");
    click(window->detailPVC->Btn_Acquire);
    EXPECT_EQ(toast(), "Quests, boxes and events may bring it.");

    // The tab B was chosen before closing. A window that started over would show the Owl again, as
    // it did at first.
    window->Close();
    open();
    EXPECT_EQ(window->detailPVC->title->text, "Fox");
}

TEST_F(EncyclopediaWindowTest, ShowsEquipmentByClassAndPlace) {
    choose(*window->tabs, "Gear");
    EXPECT_EQ(window->selectedFilter(), "Equip_Boots");
    pickFilter("Weapon");
    EXPECT_FALSE(window->filterPanel->activeSelf());
    EXPECT_EQ(listed().size(), 2u);

    const ItemData& sword = *Data::GetItemData(itemType("WornSword_C"));
    const auto inTable = sword.subGrades;
    EncyclopediaDetailWidget_Equip& detail = *window->detailEquip;
    const auto grades = rowsOf<ItemGradeWidget>(*detail.gradeGrid);
    ASSERT_EQ(grades.size(), 3u);
    // The page begins with grade C while the table begins with the best one, so the page has to
    // order a list of its own and leave the table's alone.
    EXPECT_EQ(grades[0]->Grade(), GradeType::C);
    EXPECT_EQ(sword.subGrades, inTable); // the best one is still first there
    EXPECT_FALSE(detail.Tab_Crafted->object()->activeSelf());
    EXPECT_FALSE(detail.noEquipedItem->activeSelf());
    click(grades[2]);
    choose(*detail.strBtns, "+3");
    // The rows are fetched again because choosing +3 can fill the grid anew. The third grade must
    // outlast that.
    EXPECT_TRUE(rowsOf<ItemGradeWidget>(*detail.gradeGrid)[2]->selected->activeSelf());

    // Changing the class keeps the filter: it is still Weapon and does not go back to Boots, with
    // which the Gear tab began.
    choose(*window->subtabs, "Dark wizard");
    EXPECT_EQ(window->selectedFilter(), "Equip_Weapon");
}

TEST_F(EncyclopediaWindowTest, FallsBackFromAFormThatTheNextThingLacks) {
    auto& sword = changeable(*Data::GetTable<EncyclopediaEquipTable>()->Get(itemType("WornSword_C")));
    // This gives the sword a crafted form, and with it the Crafted tab, which is hidden for the
    // plain row. It is set before the Gear page is filled.
    sword.craftedId = itemType("FineSword_C");
    choose(*window->tabs, "Gear");
    pickFilter("Weapon");
    EncyclopediaDetailWidget_Equip& detail = *window->detailEquip;
    click(detail.Tab_Crafted);
    EXPECT_EQ(detail.icon->itemType(), itemType("FineSword_C"));
    // The second weapon has no crafted form. If the page kept the chosen tab, it would stand on a
    // form that does not exist, so it has to go back to Normal.
    click(rowsOf<EncyclopediaListItem>(*window->itemListGrid)[1]);
    EXPECT_TRUE(detail.Tab_Normal->selected());
    EXPECT_FALSE(detail.Tab_Crafted->object()->activeSelf());
}

TEST_F(EncyclopediaWindowTest, DressesTheHeroInCostumes) {
    choose(*window->tabs, "Costumes");
    EXPECT_THAT(listed(), ElementsAre("Red cape", "Feather wings", "Raven wings"));
    EXPECT_EQ(window->detailPVC->title->text, "Red cape");
    EXPECT_FALSE(window->detailPVC->ability->object()->active()) << "it only looks good";
    choose(*window->tabs, "Pets");
    // Costumes and pets share one detail widget, so what a costume switched off must come on again
    // for a pet.
    EXPECT_TRUE(window->detailPVC->ability->object()->active());
}

TEST_F(EncyclopediaWindowTest, LeadsToWhereThingsAre) {
    ModuleManager::instance().start(ModuleManager::AddModule<AcquirableInfoManager>());
    choose(*window->tabs, "Materials");
    choose(*window->subtabs, "Trophies");
    click(rowsOf<EncyclopediaDetailListItem>(*window->detailItem->list)[0]->Btn_Acquire);
    const Ref<EncyclopediaSources> sources = window->acquirableList;
    const auto places = rowsOf<AcquirableListItem>(*sources->grid);
    // This must stop the test, since back() on an empty vector is undefined.
    ASSERT_FALSE(places.empty());
    EXPECT_EQ(places.back()->text->text, "Wolf Meadow");
    click(places.back());
    EXPECT_FALSE(sources->object()->active());
}

TEST_F(EncyclopediaWindowTest, ShowsGroupsAndWhatIsInThem) {
    choose(*window->tabs, "Supplies");
    const auto groups = rowsOf<EncyclopediaListItem>(*window->itemListGrid);
    EXPECT_EQ(groups[0]->title->text, "❤️ Healing potions");
    EXPECT_FALSE(groups[0]->icon->object()->activeSelf());
    // No row was clicked: the first group is chosen by itself, and its page lists the two things
    // in it.
    EXPECT_EQ(rowsOf<EncyclopediaDetailListItem>(*window->detailItem->list).size(), 2u);
}

// Does without the fixture, whose SetUp would open the window while the table still had its
// entries.
TEST(EncyclopediaWindow, HasAnEmptyPageForAKindWithoutEntries) {
    TestClient client;
    TestGame game;
    TestPlayer player(game, "Hunter", "Crusader");
    // Puts an empty table under the same type key, so the window finds the kind but no entry for
    // it.
    Data::SetTable(typeid(EncyclopediaVehicleTable), std::make_unique<EncyclopediaVehicleTable>());
    auto* const window = WindowManager::open<EncyclopediaWindow>();
    client.frames(2);
    client.click(window->tabs->object()->allInTree<TabMenu>(false)[1]);
    client.frames(2);
    EXPECT_FALSE(window->selectedData());
    EXPECT_TRUE(window->empty->activeSelf());
}

} // namespace
} // namespace game
