/*
 * Tries out two grids for materials: one holds a single choice, the other adds things up until its
 * handler has enough. The fixture itself is the handler of both and counts what they report. A
 * test makes a grid from its template, calls Init with the offer and the fixture, and then taps
 * cells or sets the choice from code. Bag and grid are not tied together, so after a change in the
 * bag the grid is told to redraw.
 */
#include "client/ui/windows/Window.h"
#include "client/upgrade/pickers/MaterialAccumGrid.h"
#include "client/upgrade/pickers/MaterialSelectGrid.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class MaterialPickers : public testing::Test,
                        public Object,
                        public MaterialSelectGrid::Handler,
                        public MaterialAccumGrid::Handler {
protected:
    const SampleData data;
    TestClient client;
    int32_t changes = 0, finished = 0;

    void onChanged() override { ++changes; }
    // Says whether more can be added: yes with none or one in the list, no with two.
    bool OnAccum(const MaterialAccumGrid::Things& all) override { return all.size() < 2; }
    void AccumFinish() override { ++finished; }

    template <class Grid>
    Grid& make() {
        Session::getTeamInfo()->team.raceType = "Crusader";
        // The template is found by the name of the class, so MaterialSelectGrid comes from
        // "Ui/Widgets/MaterialSelectGrid".
        return *Templates::make<Grid>("Ui/Widgets/" + Grid::classType().name, client.canvas());
    }
    // Takes the hidden cells out of a copy of the list, so the places given to tap() count only
    // what can be seen.
    static std::vector<SceneObject*> shown(const SmartGrid& grid) {
        auto all = grid.Objs();
        std::erase_if(all, [](const SceneObject* each) { return !each->activeSelf(); });
        return all;
    }
    void tap(const SmartGrid& grid, std::size_t place) {
        client.frames(2);
        client.click(shown(grid).at(place));
        client.frames(2);
    }
};

TEST_F(MaterialPickers, OneMaterialIsChosenUntilItIsUsedUp) {
    auto& grid = make<MaterialSelectGrid>();
    const ItemType wood = itemType("OakWood"), ore = itemType("IronOre"), pelt = itemType("WolfPelt");
    addMaterial("OakWood", 2);
    addMaterial("WolfPelt", 1);
    ItemType wanted{};
    grid.Init({wood, ore, pelt}, this, [&](ItemType type) { wanted = type; });
    tap(*grid.listGrid, 0);
    EXPECT_EQ(grid.GetSelected(), wood);
    tap(*grid.listGrid, 2);
    EXPECT_EQ(grid.GetSelected(), pelt);
    // A second tap on the chosen cell releases it, and that is a change too: wood, pelt, none make
    // three.
    tap(*grid.listGrid, 2);
    EXPECT_EQ(grid.GetSelected(), ItemType::None);
    EXPECT_EQ(changes, 3);
    tap(*grid.listGrid, 1);
    EXPECT_EQ(wanted, ore) << "he has none: the tap leads to where he gets it";
    EXPECT_EQ(changes, 3);

    grid.setSelectItem(wood);
    Session::getTeamInfo()->inventory.removeMaterial(static_cast<int32_t>(wood), 2);
    grid.DoInvalidate();
    EXPECT_EQ(grid.GetSelected(), ItemType::None);
    // The fourth change is setSelectItem(wood). When the redraw finds the wood used up it drops
    // the choice, but does not report it, so the handler has to ask GetSelected() again.
    EXPECT_EQ(changes, 4) << "without a word";
}

// The game crashed for something that no stone strengthens, after something that several do.
TEST_F(MaterialPickers, TheNextOfferMayBeSmaller) {
    auto& grid = make<MaterialSelectGrid>();
    grid.Init({itemType("OakWood"), itemType("IronOre")}, this);
    grid.Init({}, this);
    EXPECT_TRUE(shown(*grid.listGrid).empty());
}

TEST_F(MaterialPickers, AMaterialThatIsOutOfSightCanBeChosen) {
    auto& grid = make<MaterialSelectGrid>();
    std::vector<ItemType> types;
    for (const char* each :
         {"OakWood", "IronOre", "WolfPelt", "GoblinEar", "HealingHerb", "OgreTusk", "PowerStone", "WolfStew",
          "HerbTea", "SlotTicket", "Campfire", "WrappingPaper", "StarterBox", "HuntersBox", "RestoreStone",
          "SmallManaPotion", "HealingPotion"}) {
        types.push_back(itemType(each));
        addMaterial(each, 1);
    }
    grid.Init(types, this);
    client.frames(2);
    // The list makes cells only for what is in view. With 17 materials the last one has none, so
    // choosing it must work by type and not by its icon.
    ASSERT_FALSE(grid.iconOf(types.back()));
    grid.setSelectItem(types.back());
    EXPECT_EQ(grid.GetSelected(), types.back());
    // Asking for something that is not offered releases the old choice instead of keeping it, and
    // is reported as a change.
    grid.setSelectItem(itemType("FineWhetstone"));
    EXPECT_EQ(grid.GetSelected(), ItemType::None) << "that is not offered";
    EXPECT_EQ(changes, 2);

    client.frames(2);
    grid.listGrid->setPos(static_cast<int32_t>(types.size()) - 1);
    client.frames(2);
    EXPECT_TRUE(grid.iconOf(types.back()));
    grid.Invalidate();
    client.frames(2);
    EXPECT_TRUE(grid.iconOf(types.front())) << "counted anew, the list begins at its first";
}

TEST_F(MaterialPickers, ThingsAddUpUntilTheyAreEnough) {
    auto& grid = make<MaterialAccumGrid>();
    const auto sword = addItem("WornSword_C", 1), bow = addItem("WornBow_C", 2);
    const auto piece = std::make_shared<MaterialSchema>(1, itemNumber("OakWood"), 1);
    grid.SetListUpdate({sword, bow}, {piece});
    grid.Init(this, {});
    tap(*grid.listGrid, 0);
    EXPECT_EQ(grid.accumList, (MaterialAccumGrid::Things{piece}));
    // Adding the same thing twice leaves the list at one entry, but still returns true and reports
    // AccumFinish again, hence 2.
    EXPECT_TRUE(grid.AddAccum(piece)) << "it is there already";
    EXPECT_EQ(grid.accumList.size(), 1u);
    EXPECT_EQ(finished, 2);
    // What has been added leaves the list, so place 0 is the sword now and the bow on the next
    // tap. By then two things are in, OnAccum says no, and the bow stays out.
    tap(*grid.listGrid, 0);
    EXPECT_EQ(shown(*grid.listGrid).size(), 1u) << "the bow";
    tap(*grid.listGrid, 0);
    EXPECT_EQ(grid.accumList, (MaterialAccumGrid::Things{piece, sword})) << "no more is taken";
    EXPECT_TRUE(grid.isMaxExp);
    grid.ResetAccum();
    EXPECT_TRUE(grid.accumList.empty());
    EXPECT_FALSE(grid.isMaxExp);
}

} // namespace
} // namespace game
