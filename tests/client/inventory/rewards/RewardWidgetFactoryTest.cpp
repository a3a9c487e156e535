/*
 * Builds the small entries that show rewards in a list, and checks which template they come from
 * and what becomes of them when the list is cleared. A cleared entry leaves its group but is kept,
 * and the next entry of its kind takes it over with its old place in the layout. The list test
 * needs the asset loader and the pool started before it creates anything.
 */
#include "client/inventory/rewards/RewardWidgetFactory.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/ui/lists/GridHelper.h"
#include "data/rewards/RewardType.h"
#include "engine/ui/layout/GridLayout.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

using PointType = RewardWidgetFactory::PointType;

TEST(RewardWidgetFactory, PointsHaveTwoLooks) {
    const std::tuple<RewardType, PointType, const char*> cases[] = {
        {RewardType::Gold, PointType::NoBg, "UI/Reward/Reward_Gold.prefab"},
        {RewardType::Topaz, PointType::WithBg, "UI/Reward/Reward2_Topaz.prefab"}};
    for (const auto& [type, look, path] : cases) {
        EXPECT_EQ(RewardWidgetFactory::GetRewardTemplatePath(type, look), path);
    }
    TestClient client;
    SceneObject& group = *client.canvas();
    EXPECT_EQ(RewardWidgetSetting::GetPointType(group), PointType::NoBg);
    // A group without this setting counts as NoBg; with it, the group decides the look.
    group.add<RewardWidgetSetting>()->PointType = PointType::WithBg;
    EXPECT_EQ(RewardWidgetSetting::GetPointType(group), PointType::WithBg);
    // The two looks differ in the object itself: only the one with a background has an Image on
    // it.
    EXPECT_FALSE(RewardWidgetFactory::CreatePoint(group, RewardType::Gold, 5, PointType::NoBg)->get<Image>());
    EXPECT_TRUE(
        RewardWidgetFactory::CreatePoint(group, RewardType::Gold, 5, PointType::WithBg)->get<Image>());
}

TEST(RewardWidgetFactory, ListsUseTheirEntriesAgain) {
    const SampleData data;
    TestClient client;
    auto* const starter = client.canvas()->add<Component>();
    starter->start(ModuleManager::AddModule<AssetLoader>());
    starter->start(ModuleManager::AddModule<BattleResourcePool>());
    auto& grid = *Templates::make<GridLayout>("GridLayout", client.canvas());
    SceneObject& group = *grid.object();
    // Adds a point entry and an item entry to the group and returns the first. The amount is a
    // range, so 5 reads "5-10".
    const auto fill = [&](int64_t amount) {
        SceneObject* const made =
            RewardWidgetFactory::CreatePoint(group, RewardType::Gold, amount, 2 * amount, PointType::NoBg);
        EXPECT_EQ(made->get<RewardWidget_Point>()->amount->text, format("{0}-{1}", amount, 2 * amount));
        RewardWidgetFactory::CreateItem(group, itemType("OakWood"), 2, 2);
        return made;
    };
    SceneObject* const first = fill(5);
    // The layout places its children during the frames, so the position is read only after them.
    client.frames(2);
    const Vector3 place = first->localPosition();
    GridHelper::ClearGrid(grid);
    EXPECT_TRUE(group.children().empty());
    EXPECT_EQ(fill(5), first);
    client.frames(2);
    EXPECT_EQ(first->localPosition(), place);
    GridHelper::ClearGrid(grid);
    std::set<SceneObject*> all{first};
    // The set already holds the first entry. Ten more calls leave it at 10 and not 11, because one
    // of them got that entry back.
    for (int64_t i = 1; i <= 10; ++i) all.insert(fill(i));
    EXPECT_EQ(all.size(), 10u) << "one of them was the first one";

    GridHelper::ClearGrid(grid);
    // This template is only an Image, without the part that shows a material. Creating from it
    // must give null, leave no child behind and log one line.
    Templates::addFile("UI/Reward/Reward_Material", "Reward_Material: Image\n");
    const LogCapture log;
    EXPECT_FALSE(RewardWidgetFactory::CreateMaterial(group, addMaterial("OakWood", 3)));
    EXPECT_TRUE(group.children().empty());
    EXPECT_EQ(log.lines().size(), 1u);
}

} // namespace
} // namespace game
