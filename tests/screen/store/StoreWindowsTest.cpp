/*
 * Walks through the windows around a purchase: the shop with its menus, the confirmation and the
 * gift question, the results and the coupon window. The fixture supplies a market with made-up
 * prices and gives both copies of the team gold and free crystals. The first test drives the real
 * shop window from menu to menu. The second builds rewards by hand and passes them straight to the
 * result windows, so no purchase is needed to see them.
 */
#include <memory>

#include "client/app/modules/ModuleManager.h"
#include "client/net/stores/IMarket.h"
#include "client/store/InAppMgr.h"
#include "client/store/StoreLockManager.h"
#include "client/store/cells/StoreListItem.h"
#include "client/store/confirm/StoreConfirmWindow.h"
#include "client/store/confirm/StoreGiftWidget.h"
#include "client/store/coupons/CouponWindow.h"
#include "client/store/results/PackageBuyResultWindow.h"
#include "client/store/results/StoreResultWindow.h"
#include "client/store/window/StoreWindow.h"
#include "client/ui/sliders/NumPad.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "data/pets/PetData.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "state/rewards/RewardInfo.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

struct Market : IMarket {
    Platform marketPlatform() override { return Platform::Android; }
    // Makes up a price from the number of points: 15 for each, with at least 50 points counted. An
    // entry with 330 points costs "4,950", and one with 10 points costs "750", the same as one
    // with 50.
    Cost getProductCost(const StoreData& entry) override {
        return {format("{0:N0}", std::max(entry.pointCount, 50) * 15), "KRW"};
    }
};

class StoreWindows : public testing::Test {
protected:
    const Market market;
    PlayedField play{"Village", "Crusader", 12};
    // The display takes the client of the field, so it must be declared after play.
    std::unique_ptr<TestWindow> window = std::make_unique<TestWindow>(play.client);

    void SetUp() override {
        if (!*window) GTEST_SKIP() << "no display";
        play.client.canvas()->add<Component>()->start(addModules());
        for (TeamInfo* each : bothSides(play.player)) {
            each->team.gold = 1'234'567;
            each->cashInfo.Add(Platform::Free, 320);
        }
    }
    static Routine addModules() {
        co_await ModuleManager::AddModule<StoreLockManager>();
        co_await ModuleManager::AddModule<UITemplatePool>();
        co_await ModuleManager::AddModule<StoreImagePresetLoader>();
    }
    // The wait comes before the look, so time is counted from the previous step. Windows with
    // moving parts pass their own value to be caught at a certain moment.
    void look(const std::string& name, float time = 0.6f) {
        play.client.wait(time);
        window->lookUprightToo(name);
    }
    // The result of the lookup is dereferenced at once, so the id must be one that the store table
    // knows.
    static const StoreData& entry(const char* id) { return *Data::LoadedTable<StoreTable>().Get(id); }
};

TEST_F(StoreWindows, LeadFromTheShelfToTheBag) {
    using enum StoreMenuCategory;
    auto* const store = WindowManager::open<StoreWindow>(true, Package);
    look("shop-packages");
    // Packages are missing here because the window opens on them. The first pair is spelled out
    // because it gives the list its element type; the braces after it are then turned into the
    // same pair.
    for (const auto& [menu, name] : {std::pair(Crystal, "crystals"),
                                     {Gold, "gold"},
                                     {Summon, "summon"},
                                     {Costume, "costumes"},
                                     {Consumption, "supplies"}}) {
        store->selectMenu(menu);
        look(std::string("shop-") + name);
    }
    StoreConfirmWindow::Show(entry("HealingPotions"), store);
    look("shop-confirm");
    StoreConfirmWindow::Show(entry("SilverBells"), store);
    look("shop-confirm-two");
    const auto* const asks = WindowManager::get<StoreConfirmWindow>(false);
    // Measured while the bells are being confirmed. The right edge of the Max key must lie more
    // than 20 inside the right edge of the window: with a window ending at 800, the key has to end
    // before 780.
    EXPECT_LT(Rect::of(*asks->numPad->Btn_Max->object()).max().x, Rect::of(*asks->object()).max().x - 20)
        << "its words push the keys away";
    StoreConfirmWindow::Show(entry("TravelKit"), store);
    look("shop-confirm-package");
    StoreGiftWidget::Show(entry("TravelKit"), 0, 1);
    look("shop-gift");
}

TEST_F(StoreWindows, ShowWhatCame) {
    const auto reward = std::make_shared<RewardInfo>();
    // Puts a material straight into the reward. It gets id 0, as it is there to be shown and
    // belongs to no bag.
    const auto addThing = [&](const char* thing, int32_t num) {
        reward->materials.edit().push_back(std::make_shared<MaterialSchema>(0, itemNumber(thing), num));
    };
    for (const char* each : {"HealingPotion", "SilverBell", "Horseshoe", "PetCookie", "HerbTea"})
        addThing(each, 5);
    reward->points.edit().vals.edit().emplace_back(RewardType::Gold, 1500);
    WindowManager::open<PackageBuyResultWindow>(false, reward);
    look("result-package");
    WindowManager::get<PackageBuyResultWindow>(false)->Close();
    StoreResultWindow::showResultEff(reward, Session::teamId());
    // The three looks follow one running effect, and their waits add up: about 0.5, 1.3 and 2.8
    // after the start. Changing one wait therefore shifts the later looks too.
    look("result-intro", 0.5f);
    look("result-cards", 0.8f);
    look("result-done", 1.5f);
    WindowManager::get<StoreResultWindow>(false)->Close();
    const auto pets = std::make_shared<RewardInfo>();
    // Adds a pet to the reward and then sets its grade. The grade sits in the pet's data and not
    // in the pet, so it can be set only once the pet has been made from its kind.
    const auto addPet = [&](const char* kind, uint64_t id, GradeType grade) {
        pets->pets.edit().push_back(std::make_shared<PetSchema>(id, mine().Id(), kind));
        changeable(*pets->pets->back()->data()).grade = grade;
    };
    addPet("Fox", 101, GradeType::S);
    StoreResultWindow::showResultEff(pets, 0);
    look("result-one", 2);
    // A single pet is first shown closed; this click on the button over the whole screen opens it.
    TestEngine::click(
        WindowManager::get<StoreResultWindow>(false)->fullScreenBlockButton->fullScreenBlockButton);
    look("result-one-open", 1.5f);
    // Ids 102 to 110 make nine owls, which together with the fox already in the reward give ten
    // pets.
    for (uint64_t id = 102; id < 111; ++id) addPet("Owl", id, GradeType::B);
    StoreResultWindow::showResultEff(pets, 0);
    look("result-ten", 3);
    WindowManager::get<StoreResultWindow>(false)->Close();
    WindowManager::open<CouponWindow>();
    look("coupon");
}

} // namespace
} // namespace game
