/*
 * Turns rewards into entries of a grid, or into one icon with its name and text, and reads the
 * result back from the labels. Two sources are covered: rows of the table, which promise something
 * and may have ranges, and rewards that were really given. They follow different rules, for
 * instance on whether equal swords share an entry. Many tests fill the same grid several times, so
 * they also show which calls replace the old entries and which leave them.
 */
#include "client/inventory/rewards/RewardWidget.h"

#include "client/inventory/rewards/RewardItemProvider.h"
#include "client/ui/lists/SmartGrid.h"
#include "core/containers/Dictionary.h"
#include "data/framework/Data.h"
#include "data/rewards/RewardTable.h"
#include "engine/look/Look.h"
#include "engine/ui/layout/GridLayout.h"
#include "records/team/pets/PetSchema.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

using Option = RewardWidget::GridOption;

class RewardWidgetTest : public testing::Test {
protected:
    const SampleData data;
    TestClient client;
    GridLayout& grid = *Templates::make<GridLayout>("GridLayout", client.canvas());

    // Points appear as their amount alone, items as type and number, as in "150 OakWood*4 ".
    // Hidden children are skipped, since a grid may keep them.
    std::string entries() const {
        std::string all;
        for (const SceneObject* each : grid.object()->children()) {
            if (!each->activeSelf()) continue;
            const auto* const point = each->get<RewardWidget_Point>();
            const auto* const item = each->get<RewardWidget_Item>();
            if (point) all += point->amount->text + " ";
            if (!item) continue;
            const auto* const number = item->icon->tmp_num.get();
            all +=
                toText(item->icon->itemType()) + (number->object()->active() ? "*" + number->text : "") + " ";
        }
        return all;
    }
};

TEST_F(RewardWidgetTest, SumsWhatRowsPromise) {
    RewardData row;
    // The entry shows the sum of the lower ends, 100 + 50 = 150, and no range.
    row.points = {{RewardType::Gold, 100, 200}, {RewardType::Gold, 50, 50}};
    for (const char* each : {"OakWood", "WornSword_C", "OakWood", "WornSword_C"}) {
        RewardItem& item = row.items.emplace_back();
        item.type = RewardItem::Type::Item;
        item.itemType = itemType(each);
        // Wood comes twice with 2 each and becomes one entry of 4. The swords stay apart with 2
        // each, so with the gold there are 4 entries.
        item.min = item.max = 2;
    }
    EXPECT_EQ(RewardWidget::SetGrid(&row, &grid, nullptr, nullptr, Option::All, true), 4);
    EXPECT_EQ(entries(), "150 OakWood*4 WornSword_C*2 WornSword_C*2 ");
    EXPECT_EQ(RewardWidget::SetGrid(&row, &grid, nullptr, nullptr, Option::PointOnly, true), 1);
    EXPECT_EQ(entries(), "150 ");
}

// The number also fits into the small cells of a letter.
TEST_F(RewardWidgetTest, CountsPointsBelowTheirPicture) {
    grid.cellSize = {60, 60};
    RewardInfo reward;
    reward.points.edit().vals.edit().push_back({RewardType::Gold, 500});
    RewardWidget::Set(&reward, &grid, Option::All, true);
    client.frames(2);
    const auto& gold = *grid.object()->children().at(0)->get<RewardWidget_Point>();
    // Y grows upwards here: the lower edge of the picture must not be below the upper edge of the
    // number, or they would overlap.
    EXPECT_GE(Rect::of(*gold.icon->object()).min().y, Rect::of(*gold.amount->object()).max().y);
}

// This reward has a weapon for each class.
TEST(RewardWidget, PromisesNothingThatOtherClassesGet) {
    TestClient client;
    TestGame game;
    const TestPlayer player(game, "Merlin", "DarkWizard");
    GridLayout& grid = *Templates::make<GridLayout>("GridLayout", client.canvas());
    // Two entries: the potion, which is for everyone, and the one weapon for his class.
    EXPECT_EQ(RewardWidget::SetGrid("Quest_Chief", &grid, nullptr, nullptr, Option::ItemOnly), 2);
    auto& icon = *grid.object()->getInTree<RewardWidget_Item>()->icon;
    EXPECT_EQ(icon.itemType(), itemType("HealingPotion"));

    RewardData weapons;
    // A copy, so that the erasing below leaves the row in the table as it is.
    weapons.items = Data::RewardTable()->Get("Quest_Chief")->items;
    weapons.items.erase(weapons.items.begin());
    RewardWidget::Set(&weapons, &icon, nullptr, nullptr);
    EXPECT_EQ(icon.itemType(), itemType("FineStaff_C")) << "the first one that is for him";
    const auto isHis = [](const RewardItem& each) { return each.CheckRaceType(RaceType("DarkWizard")); };
    // With his own weapons gone nothing in the row fits him. The icon then falls back to the first
    // entry instead of staying empty.
    std::erase_if(weapons.items, isHis);
    RewardWidget::Set(&weapons, &icon, nullptr, nullptr);
    EXPECT_EQ(icon.itemType(), weapons.items.front().itemType) << "a row for others is no empty one";

    RewardItemProvider all;
    all.Set("Quest_Chief");
    EXPECT_EQ(all.count(), 2);
}

TEST_F(RewardWidgetTest, PutsEachThingOnItsGround) {
    // The ground is the pattern for the backgrounds and is itself a child of the grid, so it has
    // to be hidden and must survive the clearing.
    SceneObject& ground = *SceneObject::create("ground", grid.object());
    const List<std::string> rows{"Quest_Welcome", "Quest_Ogre"};
    EXPECT_EQ(RewardWidget::SetGridWithBG(rows, &grid, &ground, nullptr, nullptr, Option::All, true), 10);
    int32_t grounds = 0;
    for (const SceneObject* each : grid.object()->children()) {
        // Each visible entry must have exactly one child, its background. The hidden pattern is
        // not counted.
        if (each->activeSelf()) grounds += each->children().size() == 1;
    }
    EXPECT_EQ(grounds, 10);
    EXPECT_FALSE(ground.activeSelf());
    RewardWidget::ClearGrid(&grid, &ground);
    EXPECT_TRUE(ground.alive());
    grid.cellSize = {70, 80};
    grid.spacing = {5, 6};
    grid.padding = {1, 2, 3, 4};
    // Four columns and two rows: 4 * 70 + 3 * 5 + 1 + 2 = 298 wide and 2 * 80 + 6 + 3 + 4 = 173
    // high.
    EXPECT_EQ(RewardWidget::SetSize(grid, 4, 2).size(), Vector2(298, 173));
}

TEST_F(RewardWidgetTest, SumsPointsOfAllRows) {
    EXPECT_EQ(RewardWidget::SetPointGrid({"Quest_Welcome", "Quest_Ogre"}, &grid), 3);
    EXPECT_EQ(entries(), "3,050 2,100 10 ");
    // Without rows the call returns 0 and leaves the earlier entries standing.
    EXPECT_EQ(RewardWidget::SetPointGrid({}, &grid), 0);
    EXPECT_EQ(entries(), "3,050 2,100 10 ");
}

TEST_F(RewardWidgetTest, ShowsWhatWasGiven) {
    RewardInfo reward;
    // More than 32 bits with a sign can hold, so the amount must stay 64 bits wide up to the
    // label.
    reward.points.edit().vals.edit().push_back({RewardType::Gold, 3'000'000'000});
    for (int i = 0; i < 3; ++i) reward.items.edit().push_back(makeItem("WornSword_C"));
    reward.materials.edit().push_back(addMaterial("OakWood", 7));
    // Equal items of a given reward are put together: three swords make one entry, so there are 3
    // in all.
    EXPECT_EQ(RewardWidget::Set(&reward, &grid, Option::All, true, true), 3);
    EXPECT_EQ(entries(), "3,000,000,000 OakWood*7 WornSword_C*3 ");
    // Null is no error: it empties the grid and counts 0.
    EXPECT_EQ(RewardWidget::Set(nullptr, &grid, Option::All, false), 0);
    EXPECT_EQ(entries(), "");
}

TEST_F(RewardWidgetTest, RandomThingsShowTheirBox) {
    EXPECT_EQ(RewardWidget::SetGridItems(Data::RewardTable()->Get("Box_Starter"), &grid), 3);
    // The pet is the last entry. As the box leaves open which one it will be, the icon has the
    // general picture for pets.
    const auto& pet = *grid.object()->children().back()->get<RewardWidget_Item>()->icon;
    const Sign box = Look::signOf("icons/rewards/Pet");
    EXPECT_EQ(pet.icon->sign, box);
}

TEST_F(RewardWidgetTest, ShowsPlainLists) {
    const auto wood = itemNumber("OakWood");
    const auto ore = itemNumber("IronOre");
    EXPECT_EQ(RewardWidget::SetGrid(Dictionary<int32_t, int32_t>{{wood, 7}, {ore, 2}}, &grid, true), 2);
    // False keeps what the grid already shows, so the sword is added behind the wood and the ore.
    // The result counts only the new entry.
    EXPECT_EQ(RewardWidget::SetGrid({itemType("WornSword_C")}, &grid, false), 1);
    EXPECT_EQ(entries(), "OakWood*7 IronOre*2 WornSword_C*1 ");
    // The pair with None is left out despite its amount of 1, and the earlier entries are
    // replaced.
    RewardWidget::SetGridPoints(&grid, RewardType::Gold, 5'000'000'000, RewardType::None, 1,
                                RewardType::Topaz, 2);
    EXPECT_EQ(entries(), "5,000,000,000 2 ");
}

TEST_F(RewardWidgetTest, ListsOfAnyLengthHaveAPlaceForEachThing) {
    RewardInfo reward;
    reward.points.edit().vals.edit() = {{RewardType::Gold, 5}, {RewardType::Topaz, 5}};
    reward.exp.edit().gainExp = 5;
    for (int i = 0; i < 3; ++i) reward.items.edit().push_back(makeItem("WornSword_C"));
    reward.materials.edit() = {addMaterial("OakWood", 7), addMaterial("IronOre", 2)};
    reward.pets.edit() = {std::make_shared<PetSchema>(1, 1, "Fox")};
    auto& list = *Templates::make<SmartGrid>("SmartGrid", client.canvas());
    // Merging puts the three swords into one place, which saves two: 6 instead of 8. The same list
    // is filled both times, so it also has to grow.
    for (const auto& [merges, places] : {std::pair(true, 6u), {false, 8u}}) {
        RewardWidget::SetSmartGrid(&reward, &list, merges);
        const auto shown = std::ranges::count_if(list.Objs(), &SceneObject::activeSelf);
        EXPECT_EQ(shown, places);
    }
}

TEST_F(RewardWidgetTest, TellsTheFirstThingAlone) {
    auto& icon = *SceneObject::create("icon", client.canvas())->add<Image>();
    auto& name = *SceneObject::create("name", client.canvas())->add<Label>();
    auto& text = *SceneObject::create("text", client.canvas())->add<Label>();
    // Gives name and text with a bar between them. The labels are used again for each call, so
    // text left over from the call before would show.
    const auto told = [&](const RewardInfo& reward) {
        RewardWidget::Set(&reward, &icon, &name, &text);
        return name.text + "|" + text.text;
    };
    RewardInfo reward;
    // An empty reward clears both labels and hides the icon; the next one that has something must
    // show it again.
    EXPECT_EQ(told(reward), "|");
    EXPECT_FALSE(icon.object()->activeSelf());
    reward.points.edit().vals.edit() = {{RewardType::Gold, 3'000'000'000}};
    EXPECT_EQ(told(reward), "Gold|+3,000,000,000 Gold");
    EXPECT_TRUE(icon.object()->activeSelf());
    // The reward is added to step by step, and each new kind takes the lead: a pet goes before
    // points, and a material before the pet.
    reward.pets.edit() = {std::make_shared<PetSchema>(1, 1, "Fox")};
    EXPECT_EQ(told(reward), "Fox|");
    reward.materials.edit() = {addMaterial("OakWood", 7)};
    EXPECT_TRUE(told(reward).ends_with("x7")) << told(reward);

    RewardData gifts;
    gifts.items = {{.type = RewardItem::Type::Pet, .petId = "Fox", .min = 1, .max = 1}};
    // The icon may be null, then only the labels are filled. The cast chooses the overload, since
    // a bare nullptr has no type of its own.
    RewardWidget::Set(&gifts, static_cast<ItemIconWidget*>(nullptr), &name, &text);
    EXPECT_EQ(name.text + "|" + text.text, "Fox|");
    const RewardData* const row = Data::RewardTable()->Get("Achievement_Great");
    RewardWidget::Set(row, static_cast<ItemIconWidget*>(nullptr), &name, &text);
    // These texts matter further down: the unknown items at the end must leave them unchanged.
    EXPECT_EQ(name.text + "|" + text.text, "Topazes|Topazes +50");

    RewardData many;
    many.items = {
        {.type = RewardItem::Type::Item, .itemType = itemType("OakWood"), .min = 1200, .max = 1200}};
    auto& tile = *Templates::make<ItemIconWidget>("Ui/Widgets/ItemIconWidget", client.canvas());
    RewardWidget::Set(&many, &tile, nullptr, nullptr);
    // Numbers on a tile are grouped by thousands as well.
    EXPECT_EQ(tile.tmp_num->text, "1,200");

    RewardData unknown; // an item without a row: it says nothing
    unknown.items = {{.type = RewardItem::Type::Item, .itemType = ItemType{4999}}};
    RewardWidget::SetGrid(&unknown, &grid, &name, &text, Option::All, true);
    reward.items.edit() = {std::make_shared<ItemSchema>(1, 1)};
    // An item goes before the material, the pet and the gold that are still in the reward. As its
    // type has no row, nothing is written and the next thing does not step in.
    reward.items.edit().front()->type = 4999;
    EXPECT_EQ(told(reward), "Topazes|Topazes +50");
}

} // namespace
} // namespace game
