#include "client/inventory/rewards/RewardWidget.h"

#include "data/rewards/RewardData.h"
#include "engine/ui/GridLayout.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

using Option = RewardWidget::GridOption;

class RewardWidgetTest : public testing::Test {
protected:
    const SampleData data;
    TestClient client;
    GridLayout& grid = *Templates::make<GridLayout>("GridLayout", client.canvas());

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
    row.points = {{RewardType::Gold, 100, 200}, {RewardType::Gold, 50, 50}};
    for (const char* each : {"OakWood", "WornSword_C", "OakWood", "WornSword_C"}) {
        RewardItem& item = row.items.emplace_back();
        item.type = RewardItem::Type::Item;
        item.itemType = itemType(each);
        item.min = item.max = 2;
    }
    EXPECT_EQ(RewardWidget::SetGrid(&row, &grid, nullptr, nullptr, Option::All, true), 4);
    EXPECT_EQ(entries(), "150 OakWood*4 WornSword_C*2 WornSword_C*2 ");
    EXPECT_EQ(RewardWidget::SetGrid(&row, &grid, nullptr, nullptr, Option::PointOnly, true), 1);
    EXPECT_EQ(entries(), "150 ");
}

TEST_F(RewardWidgetTest, PutsEachThingOnItsGround) {
    SceneObject& ground = *SceneObject::create("ground", grid.object());
    const List<std::string> rows{"Quest_Welcome", "Quest_Ogre"};
    EXPECT_EQ(RewardWidget::SetGridWithBG(rows, &grid, &ground, nullptr, nullptr, Option::All, true), 5);
    int32_t grounds = 0;
    for (const SceneObject* each : grid.object()->children()) {
        if (each->activeSelf()) grounds += each->children().size() == 1;
    }
    EXPECT_EQ(grounds, 5);
    EXPECT_FALSE(ground.activeSelf());
    RewardWidget::ClearGrid(&grid, &ground);
    EXPECT_TRUE(ground.alive());
    grid.cellSize = {70, 80};
    grid.spacing = {5, 6};
    grid.padding = {1, 2, 3, 4};
    EXPECT_EQ(RewardWidget::SetSize(grid, 4, 2).size(), Vector2(298, 173));
}

TEST_F(RewardWidgetTest, SumsPointsOfAllRows) {
    EXPECT_EQ(RewardWidget::SetPointGrid({"Quest_Welcome", "Quest_Ogre"}, &grid), 3);
    EXPECT_EQ(entries(), "1,050 2,100 10 ");
    EXPECT_EQ(RewardWidget::SetPointGrid({}, &grid), 0);
    EXPECT_EQ(entries(), "1,050 2,100 10 ");
}

TEST_F(RewardWidgetTest, ShowsWhatWasGiven) {
    RewardInfo reward;
    reward.points.edit().vals.edit().push_back({RewardType::Gold, 3'000'000'000});
    for (int i = 0; i < 3; ++i) reward.items.edit().push_back(makeItem("WornSword_C"));
    reward.materials.edit().push_back(addMaterial("OakWood", 7));
    EXPECT_EQ(RewardWidget::Set(&reward, &grid, Option::All, true, true), 3);
    EXPECT_EQ(entries(), "3,000,000,000 OakWood*7 WornSword_C*3 ");
    EXPECT_EQ(RewardWidget::Set(nullptr, &grid, Option::All, false), 0);
    EXPECT_EQ(entries(), "");
}

} // namespace
} // namespace game
