#include "client/app/modules/ModuleManager.h"
#include "client/net/stores/IMarket.h"
#include "server/subjects/store/StoreLocks.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/StallWindow.h"

namespace game {

AUTHORED(StallWindow, WidgetWindow, rows<StoreListItem>(grid))

namespace {

// Answers Android as the platform and leaves everything else to what IMarket does by itself.
struct Market : IMarket {
    Platform marketPlatform() override { return Platform::Android; }
};

class Store : public testing::Test {
protected:
    // Members are built in the order of declaration and destroyed in reverse, so the market is
    // there before the field and its client start and until they are gone.
    const Market market;
    PlayedField play{"Village", "Crusader", 12};
    TestWindow window{play.client};

    void SetUp() override {
        // A skip in SetUp also keeps the body of the test from running, so the tests need no check
        // for a display themselves.
        if (!window) GTEST_SKIP() << "no display";
        play.client.canvas()->add<Component>()->start(addModules());
        play.client.texts.set("windownames", "StallWindow", "Store");
        mine().team.gold = player().team.gold = 1234567;
        addMaterial("WolfPelt", 30);
        player().inventory.addMaterial(itemNumber("WolfPelt"), 30);
    }
    void TearDown() override { Templates::removeAddedFiles(); }
    // Each module is awaited before the next one starts, so they come up strictly in this order.
    static Routine addModules() {
        co_await ModuleManager::AddModule<StoreLockManager>();
        co_await ModuleManager::AddModule<UITemplatePool>();
        co_await ModuleManager::AddModule<StoreImagePresetLoader>();
    }
    TeamInfo& player() { return play.player.theirs(); }
    void look(const char* name) {
        play.client.wait(0.6f);
        window.look(name);
    }
};

TEST_F(Store, ShowsItsGoods) {
    using enum StoreMenuCategory;
    auto* const stall = StallWindow::open({Consumption, Gold, Pet, Costume}, "StoreListItem", 5);
    ASSERT_TRUE(stall);
    lockInStore(play.player.server, "HerbTeas", 2);
    look("store-things");
    ASSERT_TRUE(stall->tile("HuntersPurse"));
    // The tile is looked up again on each of the three rounds, since a purchase may rebuild the
    // rows. The toast is skipped so that it does not cover the last look.
    for (int i = 0; i < 3; ++i) {
        play.client.click(stall->tile("HuntersPurse"));
        play.client.wait(0.6f);
        Toast::SkipToast();
    }
    look("store-soldout");
}

TEST_F(Store, ShowsPackages) {
    auto* const stall = StallWindow::open({StoreMenuCategory::Package}, "StorePackageItem", 3);
    ASSERT_TRUE(stall);
    look("store-packages");
    play.client.click(stall->tile("TravelKit"));
    look("store-opened");
}

} // namespace
} // namespace game
