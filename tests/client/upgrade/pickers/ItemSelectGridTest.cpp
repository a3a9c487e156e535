/*
 * Tries out the grid in which a player picks what a window may use up. MeltWindow plays the part
 * of such a window: the grid fetches things from it through RefreshItems, asks GetCheckers and
 * CheckToAdd what may be picked, and reports taps that change the choice to onChanged. The fixture
 * fills the bag, names the second grid that shows the choice, and calls Init with the kinds on
 * offer before Show. The tests tap cells and read both grids back as short texts.
 */
#include "client/upgrade/pickers/ItemSelectGrid.h"

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/ui/motion/AlphaTween.h"
#include "client/ui/windows/Window.h"
#include "records/team/pets/PetSchema.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// A furnace for all that has a level below 5, and for stacks.
class MeltWindow : public WidgetWindow,
                   public ItemSelectGrid::Handler<ItemSchema>,
                   public ItemSelectGrid::Handler<PetSchema>,
                   public ItemSelectGrid::Handler<MaterialSchema> {
public:
    Ref<ItemSelectGrid> grid;
    Ref<SmartGrid> chosen;
    std::vector<std::shared_ptr<PetSchema>> pets;
    int32_t changes = 0, most = 100;

    void RefreshItems(std::vector<std::shared_ptr<ItemSchema>>& items) override {
        items = mine().inventory.items;
    }
    // Pets come from a list of the window's own, so a test can offer one without putting it into
    // the team.
    void RefreshItems(std::vector<std::shared_ptr<PetSchema>>& all) override { all = pets; }
    void RefreshItems(std::vector<std::shared_ptr<MaterialSchema>>& all) override {
        all = mine().inventory.craftMaterials;
    }
    // Redraws the grid after a change, so that the marks on the offered cells follow the choice.
    void onChanged() override {
        ++changes;
        grid->DoInvalidate();
    }
    ButtonHandler::Checkers GetCheckers(const PetSchema&) override { return {}; }
    ButtonHandler::Checkers GetCheckers(const MaterialSchema&) override { return {}; }
    ButtonHandler::Checkers GetCheckers(const ItemSchema& item) override {
        return {std::make_shared<ButtonHandler::Checker>(item.strengthen < 5)};
    }
    bool CheckToAdd(const PetSchema&) override { return true; }
    bool CheckToAdd(const MaterialSchema&) override { return true; }
    // This is the second of two gates. A sword of +5 fails the checker (5 < 5 is false), is marked
    // "!" and cannot be tapped. A sword of +4 passes the checker and looks free with its "+", but
    // is refused here when it is tapped.
    bool CheckToAdd(const ItemSchema& item) override {
        return item.strengthen != 4 && grid->GetSelectedCount() < most;
    }
    COMPONENT
};
AUTHORED(MeltWindow, WidgetWindow, grid, rows<ItemIconWidget>(chosen))

class ItemSelectGridTest : public testing::Test {
protected:
    const SampleData data;
    TestClient client;
    MeltWindow* window = nullptr;

    ItemSelectGridTest() {
        Session::getTeamInfo()->team.raceType = "Crusader";
        client.texts.set("windownames", "MeltWindow", "Melt");
        for (uint64_t id = 1; id <= 3; ++id) addItem("WornSword_C", id);
        addMaterial("OakWood", 7);
        window = WindowManager::open<MeltWindow>();
        // The choice is shown in a grid of the window, so it has to be named before Init and Show.
        // Pets are not among the kinds given to Init, though the window could handle them; a later
        // test offers them with an Init of its own.
        window->grid->selectedGrid = window->chosen;
        window->grid->Init<ItemSchema, MaterialSchema>(window);
        window->grid->Show(true);
        client.frames(2);
    }
    // What a grid shows, each thing with its number and mark: "WornSword_C+ OakWood*7+".
    static std::string thingsIn(const SmartGrid& grid) {
        std::string all;
        for (const SceneObject* each : grid.Objs()) {
            // Objs() can hold cells that are switched off at the moment. They are no part of what
            // the player sees and are left out.
            if (!each->activeSelf()) continue;
            const auto& icon = *each->get<ItemIconWidget>();
            const std::pair<ItemIconWidget::AddIcon, const char*> marks[] = {
                {ItemIconWidget::AddIcon::Plus, "+ "},
                {ItemIconWidget::AddIcon::Minus, "- "},
                {ItemIconWidget::AddIcon::Disabled, "! "}};
            all += toText(icon.itemType());
            if (icon.tmp_num->object()->active()) all += "*" + icon.tmp_num->text;
            for (const auto& [mark, text] : marks) {
                if (icon.addIcon.state() == static_cast<int32_t>(mark)) all += text;
            }
        }
        return all;
    }
    std::string offered() const { return thingsIn(*window->grid->listGrid); }
    std::string chosen() const { return thingsIn(*window->chosen); }
    // The place counts all cells from 0, hidden ones too, and at() throws if there is none. The
    // two frames afterwards let the grid take the tap and redraw.
    void tap(const SmartGrid& grid, std::size_t place) {
        client.click(grid.Objs().at(place));
        client.frames(2);
    }
    void tap(std::size_t place) { tap(*window->grid->listGrid, place); }
};

TEST_F(ItemSelectGridTest, ATapChoosesAThingOrReleasesIt) {
    EXPECT_EQ(offered(), "WornSword_C+ WornSword_C+ WornSword_C+ OakWood*7+ ");
    mine().inventory.findItem(1)->strengthen = 5;
    mine().inventory.findItem(2)->strengthen = 4;
    window->grid->DoInvalidate();
    EXPECT_EQ(offered(), "WornSword_C! WornSword_C+ WornSword_C+ OakWood*7+ ");
    tap(0);
    tap(1);
    EXPECT_EQ(window->changes, 0) << "one is too strong to be tapped, the other is refused";
    tap(2);
    EXPECT_EQ(chosen(), "WornSword_C- ");
    EXPECT_EQ(window->grid->GetSelectedItemIds(), std::vector<uint64_t>{3});
    tap(*window->chosen, 0);
    EXPECT_EQ(chosen(), "");
    // One tap chose the sword and one released it. The taps on the first two swords called
    // nothing.
    EXPECT_EQ(window->changes, 2);

    // A choice made by code passes neither gate: sword 1 is +5 and is taken all the same. 99 is
    // not in the bag and is passed over, and 3 is named twice but chosen once.
    window->grid->AddSelecteds({1, 3, 99});
    window->grid->AddSelected(3);
    EXPECT_EQ(offered(), "WornSword_C- WornSword_C+ WornSword_C- OakWood*7+ ") << "without asking, each once";
    window->grid->RemoveSelected(1);
    EXPECT_EQ(window->grid->GetSelectedItems().front()->Id, 3u);
    mine().inventory.removeItem(3);
    window->grid->DoInvalidate();
    // The bag no longer has sword 3, so its icon shows the type None, yet its id is still chosen.
    // The count of changes stays at 2, since calls from code and redraws do not report to
    // onChanged.
    EXPECT_EQ(chosen(), "None- ") << "it stays chosen until the window releases it";
    EXPECT_EQ(window->changes, 2);
}

TEST_F(ItemSelectGridTest, AsksHowManyOfAStack) {
    // Place 3 is the stack of wood behind the three swords. The question starts at 1, and its
    // answer counts on top of what was chosen before: 2 and then 4 of the 7 leave 1, and for a
    // single one the grid no longer asks.
    const auto ask = [&](int32_t count) {
        tap(3);
        auto* const question = WindowManager::get<ItemSplitWidget>(false);
        EXPECT_EQ(question->countSlider->value(), 1);
        question->countSlider->setValue(count);
        client.click(question->Btn_Confirm);
        client.frames(2);
    };
    ask(2);
    ask(4);
    EXPECT_EQ(offered(), "WornSword_C+ WornSword_C+ WornSword_C+ OakWood*1+ ");
    tap(3);
    EXPECT_EQ(chosen(), "OakWood*7- ") << "without a question";
    const auto selected = window->grid->GetSelectedIdsAndMats();
    EXPECT_EQ(selected.materials.at(0)->num, 7);
    // A stack counts as one chosen thing, however many are taken from it, and it is not among the
    // ids of items.
    EXPECT_EQ(window->grid->GetSelectedCount(), 1);
    EXPECT_TRUE(window->grid->GetSelectedItemIds().empty());
    tap(3);
    EXPECT_EQ(window->changes, 3) << "there is none left";
    tap(*window->chosen, 0);
    EXPECT_EQ(window->grid->GetSelectedCount(), 0);
}

TEST_F(ItemSelectGridTest, ChoosesTheFirstOnesForThePlayer) {
    for (uint64_t id = 4; id <= 20; ++id) addItem("WornSword_C", id);
    mine().inventory.findItem(3)->strengthen = 4;
    // Of the first 15 swords, number 3 is +4 and is refused by CheckToAdd. The grid does not go on
    // to the 16th for it, so 14 are chosen.
    window->grid->SetDefaultSelect(15);
    EXPECT_EQ(window->grid->GetSelectedCount(), 14) << "the refused one is not made up for";
    window->grid->ClearSelected();
    window->grid->AddSelected(20);
    window->grid->SetDefaultSelect(3);
    // Sword 20 was chosen beforehand and keeps its place in front; 1 and 2 follow in the order of
    // the bag.
    EXPECT_EQ(window->grid->GetSelectedItemIds(), (std::vector<uint64_t>{20, 1, 2}));
    window->pets = {std::make_shared<PetSchema>(501, 1, Text("Owl"))};
    // Init with another kind drops the old choice. The ids can be read whatever the kind is, but
    // asking for items while a pet is chosen throws.
    window->grid->Init<PetSchema>(window);
    EXPECT_EQ(window->grid->GetSelectedCount(), 0);
    window->grid->SetDefaultSelect(3);
    EXPECT_EQ(window->grid->GetSelectedItemIds(), std::vector<uint64_t>{501});
    EXPECT_THROW(window->grid->GetSelectedItems(), InvalidCastException);
}

TEST_F(ItemSelectGridTest, WhatIsChosenFadesAndComesAgain) {
    tap(0);
    window->grid->SetStartImprinting(1);
    client.wait(0.5f);
    const SceneObject* const cell = window->grid->listGrid->getFirst();
    // The fade takes 1 second, so after half of it the alpha is about 1 - 0.5 = 0.5; the tolerance
    // allows for whole frames. The second cell was not chosen and must not get a tween at all.
    EXPECT_NEAR(cell->get<ItemIconWidget>()->icon->color.a, 0.5f, 0.1f);
    EXPECT_FALSE(window->grid->listGrid->Objs().at(1)->get<AlphaTween>());
    // Init uses the same cells again. One that has faded has to be made visible and opaque, or the
    // next thing in it could not be seen.
    window->grid->Init<ItemSchema>(window);
    client.frames(30);
    EXPECT_TRUE(cell->active());
    EXPECT_EQ(cell->get<ItemIconWidget>()->icon->color.a, 1);
}

} // namespace
} // namespace game
