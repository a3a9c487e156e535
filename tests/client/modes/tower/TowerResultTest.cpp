/*
 * Checks what reward windows show after a dungeon: a tower result that merges equal materials and
 * centres them while they fit, two result windows whose long lists must scroll, and a button with
 * one dot for each difficulty step. The tests fill RewardInfo records, hand them to a window that
 * WindowManager has opened, and let frames pass before they read positions. SampleData and
 * TestClient are made afresh in each test, so no window or reward is carried over.
 */
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/modes/dungeons/DungeonDifficultyBtn.h"
#include "client/modes/dungeons/DungeonResult.h"
#include "client/ui/windows/Window.h"
#include "data/parameters/GameParameters.h"
#include "records/team/items/MaterialSchema.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(TowerResult, PlacesWhatItHasBrought) {
    const SampleData data;
    TestClient client;
    auto& window = *WindowManager::open<InfTowerDungeonResult>();
    // The numbers fit icons 72 wide in a view 528 wide. Three icons with gaps of 30 take 276,
    // which leaves 126 on either side. Six fit with gaps of 18, taking 522 and leaving 3. Seven
    // would need 612, so the row begins at 0.
    const struct {
        int32_t kinds;
        float spacing, from; // where the first one stands in the view
    } cases[] = {{3, 30, 126}, {6, 18, 3}, {7, 18, 0}};
    for (const auto& [kinds, spacing, from] : cases) {
        auto reward = std::make_shared<RewardInfo>();
        // Brings every kind twice, first 2 and then 3 pieces, so that twice as many entries go in
        // as stacks may come out.
        for (const int32_t again : {2, 3}) {
            for (int32_t type = 1; type <= kinds; ++type)
                reward->materials.edit().push_back(std::make_shared<MaterialSchema>(0, type, again));
        }
        window.SetReward(4, true, reward);
        client.frames(1);
        EXPECT_EQ(window.itemGrid->object()->children().size(), static_cast<std::size_t>(kinds))
            << "a stack each";
        EXPECT_EQ(window.itemGrid->spacing.x, spacing) << kinds;
        const Rect& first = Rect::of(*window.itemGrid->object()->children()[0]);
        EXPECT_NEAR(first.min().x - window.rtScrollRect->min().x, from, 0.5f) << kinds;
    }
    auto reward = std::make_shared<RewardInfo>();
    // Kind 3 adds up to 4 and kind 2 to 2. Kind 1 came once and stands last, although its 5 is the
    // largest count.
    for (const auto& [type, count] : {std::pair(1, 5), {2, 1}, {3, 2}, {2, 1}, {3, 2}})
        reward->materials.edit().push_back(std::make_shared<MaterialSchema>(0, type, count));
    window.SetReward(4, true, reward);
    client.frames(1);
    std::string counts;
    for (const SceneObject* const each : window.itemGrid->object()->children())
        counts += each->getInTree<ItemIconWidget>()->tmp_num->text + " ";
    EXPECT_EQ(counts, "4 2 5 ") << "first what several floors have brought";
    window.SetReward(4, false, nullptr);
    EXPECT_TRUE(window.failed->activeSelf());
    EXPECT_FALSE(window.itemGrid->object()->active());
}

// However much a dungeon has brought, it can all be seen.
TEST(DungeonResult, ScrollsThroughALongList) {
    const SampleData data;
    TestClient client;
    auto reward = std::make_shared<RewardInfo>();
    for (int32_t type = 1; type <= 30; ++type)
        reward->materials.edit().push_back(std::make_shared<MaterialSchema>(0, type, 1));
    // Drags the view, which is the parent of the grid, until the centre of the last icon lies
    // inside it.
    const auto seesLast = [&](const GridLayout& grid, Vector2 way) {
        const Rect& view = Rect::of(*grid.object()->parent());
        const Rect& last = Rect::of(*grid.object()->children().back());
        const auto isSeen = [&] {
            const Vector2 from = view.min(), to = view.max(), at = last.center();
            return at.x > from.x && at.x < to.x && at.y > from.y && at.y < to.y;
        };
        client.frames(2);
        // If the last icon were in sight from the start, the drags would prove nothing.
        EXPECT_FALSE(isSeen()) << grid.object()->path();
        for (int i = 0; i < 20 && !isSeen(); ++i) {
            client.drag(view.center(), view.center() + way);
            client.frames(10);
        }
        return isSeen();
    };
    auto& won = *WindowManager::open<DungeonResult>();
    won.Set(true, false, reward, {});
    EXPECT_TRUE(seesLast(*won.grid, {0, 80}));
    won.Set(true, false, nullptr, {});
    EXPECT_FALSE(won.grid->object()->parent()->activeSelf()) << "there is nothing";
    won.object()->destroy();
    auto& normal = *WindowManager::open<NormalDungeonResult>();
    normal.SetCompleteReward(reward);
    normal.SetReward(reward);
    EXPECT_TRUE(seesLast(*normal.completeRewardGrid, {-200, 0}));
    EXPECT_TRUE(seesLast(*normal.itemGrid, {-200, 0}));
}

TEST(DungeonDifficultyBtn, HasADotForEachStep) {
    const SampleData data;
    TestClient client;
    auto& button = *Templates::make<DungeonDifficultyBtn>("Ui/Widgets/DungeonDifficultyBtn", client.canvas());
    for (const int32_t difficulty : {0, 2}) {
        DungeonDifficulty chosen;
        // The index counts from 0, so 0 lights one dot and 2 lights three.
        chosen.idx = difficulty;
        button.Set(chosen);
        EXPECT_EQ(std::ranges::count_if(button.areaDots,
                                        [](const auto& dot) { return dot->object()->activeSelf(); }),
                  difficulty + 1);
    }
    int32_t clicked = -1;
    button.callback = [&](int32_t difficulty) { clicked = difficulty; };
    client.frames(1);
    // The button still holds index 2 from the last pass of the loop.
    client.click(&button);
    EXPECT_EQ(clicked, 2);
}

} // namespace
} // namespace game
