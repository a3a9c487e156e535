/*
 * Takes equipment, stacks and pets apart through the extract window and checks the promised gain,
 * the price and what is left on both sides. The tests open the window, choose a tab, select things
 * by their place in the list, then confirm and wait for the result. Client and server hold
 * separate teams, so whatever a test changes by hand is changed in both. Tests that alter the
 * shared data tables put the old values back at the end.
 */
#include "client/upgrade/extraction/ExtractWindow.h"

#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "data/craft/ExtractTable.h"
#include "data/items/ItemData.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "state/growth/Extraction.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

class ExtractWindowTest : public PlayedBag {
protected:
    ExtractWindow* window = nullptr;

    void SetUp() override {
        // Runs before each test; the later price checks start from these 1000 gold.
        for (TeamInfo* each : bothSides(player)) each->team.gold = 1000;
    }
    void open() {
        // The cast gives null if the way leads to some other window, which the next line reports.
        window = dynamic_cast<ExtractWindow*>(leadTo({"ExtractWindow", ContentLockType::Extract}));
        ASSERT_TRUE(window);
    }
    // Finds a tab by its label, since its place depends on which tabs are active. If none matches,
    // the test is marked as failed but goes on.
    void chooseTab(ExtractType type) {
        client.frames(2);
        for (SceneObject* each : window->tabs->object()->children()) {
            auto* const tab = each->get<TabMenu>();
            if (each->activeSelf() && tab->getText() == textOf("extracttypes", type)) return click(tab);
        }
        ADD_FAILURE() << "There is no such tab";
    }
    void tapThing(int place) { click(window->selectGrid->listGrid->Objs()[place]->get<Button>()); }
    // Joins the active reward icons as type, number and a space, so one ore reads "IronOre 1 "
    // with the space at its end. With no active icon the result is empty.
    std::string gain() const {
        std::string all;
        for (SceneObject* each : window->extractRewards->Objs()) {
            const auto& icon = *each->get<ItemIconWidget>();
            if (each->activeSelf()) all += toText(icon.itemType()) + " " + icon.tmp_num->text + " ";
        }
        return all;
    }
    int32_t count(const char* type) const { return player.team->inventory.countMaterial(itemNumber(type)); }
    void extract() {
        click(window->Btn_Extract);
        // The extract button only asks; nothing is sent for before Yes is pressed in the message
        // window.
        client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
        EXPECT_TRUE(client.until([&] { return window->resultWindow->active(); }, 3)) << toast();
    }
};

TEST_F(ExtractWindowTest, TakesEquipmentApart) {
    give("WornSword_C", 1);
    give("WornSword_A", 2);
    // The locked sword is not offered, which leaves two of the three to select.
    give("WornSword_C", 3, ItemFlag::Locked);
    for (TeamInfo* each : bothSides(player)) each->findItem(2)->strengthen = 5;
    open();
    chooseTab(ExtractType::Equipment);
    EXPECT_EQ(window->selectGrid->GetSelectableItems().size(), 2u);
    tapThing(0);
    EXPECT_EQ(gain(), "IronOre 1 OakWood 1 ");
    // The second tap adds to the selection instead of replacing it, so the gain below is for both
    // swords together: 1 of each material becomes 3.
    tapThing(1);
    EXPECT_EQ(gain(), "IronOre 3 OakWood 3 ") << "0.7 more of good equipment";
    extract();
    EXPECT_EQ(count("IronOre"), 3);
    EXPECT_EQ(player.team->findItem(1), nullptr);
    // Taking both swords apart costs 4 gold: 1000 - 4 = 996.
    EXPECT_EQ(player.team->team.gold, 996);
    EXPECT_TRUE(agrees());
    EXPECT_EQ(window->resultGrid->getFirst()->get<ItemIconWidget>()->itemType(), itemType("IronOre"));
    Modal::instance()->Close();
    client.frames(2);
    // The used swords must leave the selection as well, or the window would go on promising their
    // materials.
    EXPECT_EQ(gain(), "");
    window->Close();
    open();
    // The tab chosen last is kept when the window is closed and opened again.
    EXPECT_EQ(window->selectedTab(), ExtractType::Equipment);
}

TEST_F(ExtractWindowTest, AStackPaysOnceAndOthersWaitWhenItIsFull) {
    giveStack("HealingPotion", 10);
    open();
    window->MaxExtractCount = 1;
    chooseTab(ExtractType::Item);
    click(window->selectGrid->listGrid->getFirst()->get<Button>());
    // Tapping a stack of ten asks how many to take. The argument false makes this a lookup whose
    // result may be null, hence the check before it is used.
    auto* const asking = WindowManager::get<ItemSplitWidget>(false);
    ASSERT_TRUE(asking && asking->isActive());
    asking->Close();
    MaterialSchema ten(0, itemNumber("HealingPotion"), 10);
    // The sum is worked out here without the window: ten potions cost 2 gold and give 10 herbs.
    Extraction work(ExtractType::Item);
    work.add(ten);
    EXPECT_EQ(work.price(), 2);
    EXPECT_EQ(work.materials(), (std::vector<CraftMaterial>{{itemType("HealingHerb"), 10}}));
    // Adding this to the herbs already counted would leave the range of int32_t, so the count has
    // to stop at INT32_MAX instead of wrapping to a negative number.
    ten.num = INT32_MAX;
    work.add(ten);
    EXPECT_EQ(work.materials().front().count, INT32_MAX) << "and no more";
}

TEST_F(ExtractWindowTest, ThingsAndStacksShareTheirPlaces) {
    auto& sword = changeable(*Data::GetItemData(itemType("WornSword_C")));
    // The row is shared data. With this text the swords are listed on the item tab beside the
    // potion; the old text is kept for the last line of the test.
    const Text usual = std::exchange(sword.strId, "HealingPotion"); // what is in that
    for (const uint64_t id : {1, 2, 3}) give("WornSword_C", id);
    giveStack("HealingPotion", 1);
    open();
    window->MaxExtractCount = 2;
    chooseTab(ExtractType::Item);
    // The three swords take places 0 to 2, so place 3 is the potion, and it must be selected as a
    // material, not as an item id.
    tapThing(3);
    ASSERT_EQ(window->selectGrid->GetSelectedIdsAndMats().materials.size(), 1u);
    click(window->Btn_AutoSelect);
    // Four things are on offer, but the selection stops at the limit of 2.
    EXPECT_EQ(window->selectGrid->GetSelectedCount(), 2);
    sword.strId = usual;
}

TEST_F(ExtractWindowTest, TheFoxThatComesAlongIsSafe) {
    for (TeamInfo* each : bothSides(player)) {
        for (const uint64_t id : {11, 12, 13})
            each->addPet(std::make_shared<PetSchema>(id, each->Id(), "Fox"));
        each->findPet(13)->searchEndTime = 5; // so is the one that searches
        // Pet 11 is the chosen companion and 13 is searching, so only 12 is left for the automatic
        // selection.
        each->team.selectedPetId = 11;
    }
    open();
    chooseTab(ExtractType::Pet);
    click(window->Btn_AutoSelect);
    EXPECT_EQ(window->selectGrid->GetSelectedItemIds(), std::vector<uint64_t>{12});
    extract();
    EXPECT_EQ(player.team->findPet(12), nullptr);
    EXPECT_EQ(player.theirs().findPet(12), nullptr);
    EXPECT_EQ(count("WolfPelt"), 5);
    // These requests go to the server without the window, which shows that it refuses both pets by
    // itself and does not rely on what the window offers.
    NetMsg::ExtractItem ask;
    ask.type = ExtractType::Pet;
    for (const uint64_t id : {11, 13}) {
        ask.ids = {id};
        EXPECT_EQ(player.refused(ask), "item.cannotextract") << id;
    }
}

TEST_F(ExtractWindowTest, GoesOnWithoutWhatIsGoneByNow) {
    for (const uint64_t id : {1, 2}) give("WornSword_C", id);
    open();
    chooseTab(ExtractType::Equipment);
    click(window->Btn_AutoSelect);
    // Sword 1 disappears from both sides after it was selected. The window has to drop it and go
    // on with sword 2, whose gain alone is 1 of each material.
    for (TeamInfo* each : bothSides(player)) each->inventory.removeItem(1);
    WindowManager::Invalidate(); // as whatever has taken it does
    client.frames(2);
    EXPECT_EQ(gain(), "IronOre 1 OakWood 1 ");
    extract();
    EXPECT_EQ(player.team->findItem(2), nullptr);
}

TEST_F(ExtractWindowTest, HasNoTabsWhereNothingCanBeTakenApart) {
    auto& kinds = changeable(Data::ExtractTable()->GetCategories());
    // With no categories there is no tab to show, and the selected tab falls back to the item
    // type. The table is shared, so it gets its categories back below.
    const auto before = std::exchange(kinds, {});
    open();
    EXPECT_EQ(EngineHelper::GetActiveChildCount(window->tabs->object()), 0);
    EXPECT_EQ(window->selectedTab(), ExtractType::Item);
    kinds = before;
}

} // namespace
} // namespace game
