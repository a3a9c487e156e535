/*
 * Drives two reward windows through a test client, with waiting, frames and clicks in place of a
 * player. Each test opens its window first, fills it, and then reads from isActive whether a step
 * has closed it. While a creature is shown, a SummonEffect lives in the scene beside the window,
 * and the tests follow both, since closing one has to take the other along.
 */
#include "client/inventory/rewards/SummonWindow.h"

#include "client/inventory/rewards/SimpleRewardWindow.h"
#include "client/inventory/rewards/SummonEffect.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/Window.h"
#include "records/units/MonsterInfo.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(SummonWindow, ClosesOnceAllHasBeenSeen) {
    const SampleData data;
    TestClient client;
    MonsterInfo fox;
    fox.raceType = RaceType("Fox");
    auto* const window = WindowManager::open<SummonWindow>();
    window->Set(fox);
    // Waits first and clicks afterwards, so the argument is the time since the step before. The
    // result tells whether the window outlived the click.
    const auto tap = [&](float after) {
        client.wait(after);
        client.click(window->bg);
        return window->isActive();
    };
    EXPECT_TRUE(tap(4));
    CloseBtn::DoClick(); // the back key
    // Neither the back key nor this second tap, 8.5 seconds in, may close the window. The third
    // one, half a second later, does.
    EXPECT_TRUE(tap(4.5f));
    EXPECT_FALSE(window->msg->activeSelf());
    EXPECT_FALSE(tap(0.5f));
    EXPECT_FALSE(Scenes::find<SummonEffect>()) << "it is hidden";

    WindowManager::open<SummonWindow>()->Set(fox);
    EXPECT_TRUE(Scenes::find<SummonEffect>());
    EXPECT_TRUE(tap(1));
    window->Show(false);
    EXPECT_FALSE(Scenes::find<SummonEffect>());

    WindowManager::open<SummonWindow>()->Set(fox);
    EXPECT_TRUE(tap(1));
    Scenes::find<SummonEffect>()->object()->destroyNow(); // as on the way to another field
    // The window has to close on this tap although its effect is already gone.
    EXPECT_FALSE(tap(1));
}

TEST(SummonWindow, BeginsAnewForTheNextCreature) {
    class Counter : public Component {
    public:
        int32_t shown = 0;
        void onEnable() override { ++shown; }
    };
    const SampleData data;
    TestClient client;
    MonsterInfo fox;
    fox.raceType = RaceType("Fox");
    auto* const window = WindowManager::open<SummonWindow>();
    window->Set(fox);
    client.frames(2);
    auto& camera = *Scenes::find<SummonEffect>()->Camera1->add<Counter>();
    client.frames(2);
    // Read two frames after the counter was added, so the enabling that comes with adding it is
    // left out and the rise of one belongs to the second Set.
    const int32_t before = camera.shown;
    window->Set(fox);
    client.frames(2);
    EXPECT_EQ(camera.shown, before + 1) << "with all that moves on it";
}

TEST(SimpleRewardWindow, TellsWhenThePlayerHasSeenIt) {
    const SampleData data;
    TestClient client;
    auto* const window = WindowManager::get<SimpleRewardWindow>(true);
    int32_t seen = 0;
    const auto reward = std::make_shared<RewardInfo>();
    // This entry makes the reward not empty, yet the window has nothing to draw for it and stays
    // closed.
    reward->systemSupports.edit().emplace_back();
    const auto show = [&] {
        window->Show(reward, "toasts", "quest.lowlevel", [&] { ++seen; }, true, {10});
        client.frames(1);
        return window->isActive();
    };
    EXPECT_FALSE(show()) << "there is nothing to see";
    reward->points.edit().vals.edit() = {{RewardType::Gold, 5}};
    EXPECT_TRUE(show());
    EXPECT_EQ(window->title->text, textOf("toasts", "quest.lowlevel", {10}));
    EXPECT_EQ(seen, 0);
    client.click(window->btnConfirm);
    EXPECT_FALSE(window->isActive());
    EXPECT_TRUE(show());
    Pointer::press({20, 20}); // beside it
    Pointer::release();
    EXPECT_FALSE(window->isActive());
    // The button and the press beside the window count once each. The first show never opened and
    // added nothing, as the 0 above proves.
    EXPECT_EQ(seen, 2);
}

} // namespace
} // namespace game
