/*
 * Opens the store as a player would be led there and checks what it shows: which menu is chosen,
 * which tiles are on the shelf, how prices are written and when it is drawn again. The fixture
 * gives both sides the same gold and finds tabs and tiles in the open window, so open() has to
 * come before those helpers. Many tests change rows of the loaded store table first and then look
 * at what the window makes of them.
 */
#include "client/store/window/StoreWindow.h"

#include "client/app/modules/ModuleManager.h"
#include "client/assets/text/LabelLocalFormat.h"
#include "client/net/stores/IStore.h"
#include "client/store/StoreLockManager.h"
#include "client/store/cells/StoreListItem.h"
#include "client/store/confirm/StoreConfirmWindow.h"
#include "client/ui/sliders/NumPad.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "server/Player.h"
#include "server/subjects/store/StoreLocks.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/login/TestEdition.h"

namespace game {
namespace {

using Menu = StoreMenuCategory;

class StoreWindowTest : public PlayedBag {
protected:
    StoreWindowTest() {
        client.canvas()->add<Component>()->start(ModuleManager::AddModule<StoreLockManager>());
        // Set directly on both sides, for otherwise they would disagree before anything is bought.
        for (TeamInfo* each : bothSides(player)) each->team.gold = 10'000;
    }
    // The parameter may be empty, a menu or an entry of the table. A few frames pass before the
    // window is used, so that it can fill its shelf.
    StoreWindow& open(std::any param = {}) {
        auto* const window = leadTo({"StoreWindow", ContentLockType::Store}, std::move(param));
        EXPECT_TRUE(window);
        client.frames(2);
        return static_cast<StoreWindow&>(*window);
    }
    static StoreData& entry(const char* id) { return changeable(*Data::LoadedTable<StoreTable>().Get(id)); }
    static SceneObject* tab(const char* name) {
        return WindowManager::get<StoreWindow>(false)->object()->find(name);
    }
    // The tile of an entry in the open menu; null for none.
    static StoreListItem* tile(std::string_view id) {
        for (auto* const each :
             WindowManager::get<StoreWindow>(false)->object()->allInTree<StoreListItem>()) {
            // A tile may have no entry, so that is checked before the id.
            if (each->data() && each->data()->id == id) return each;
        }
        return nullptr;
    }
    static StoreConfirmWindow& question() { return *WindowManager::get<StoreConfirmWindow>(false); }
};

TEST_F(StoreWindowTest, SellsFromTheShelfIntoTheBag) {
    open();
    click(tab("Tab_Consumption")->get<TabMenu>());
    click(tile("HealingPotions"));
    click(question().numPad->object()->find("3")->get<Button>());
    EXPECT_EQ(question().amount->label()->text, "How many: 3");
    click(question().Btn_Confirm);
    EXPECT_EQ(toast(), "Bought: <color=#ffffff>Healing potion</color> x30");
    // Three packs of ten potions at 360 each cost 1080, which leaves 8920.
    EXPECT_EQ(mine().team.gold, 10'000 - 3 * 360);
    EXPECT_TRUE(agrees());
}

// Lists use their tiles again for other entries.
TEST_F(StoreWindowTest, DarkensOnlyWhatCannotBeBought) {
    auto& row = *Templates::make<StoreListItem>("Ui/Widgets/StoreListItem", client.canvas());
    row.Set(entry("PremiumPass1"), false, true);
    EXPECT_LT(row.tmp_purchase->color.r, 1);
    // The same tile now shows two other entries in turn. The dark colour of the pass before them
    // must not stay.
    for (const char* const id : {"HealingPotions", "WarehousePlaces"}) row.Set(entry(id), false, true);
    EXPECT_TRUE(row.tmp_purchase->object()->active());
    EXPECT_EQ(row.tmp_purchase->color.r, 1);
    EXPECT_TRUE(row.tmp_name->text.starts_with("<color=#")) << row.tmp_name->text;
}

TEST_F(StoreWindowTest, OpensWhereItIsWanted) {
    EXPECT_EQ(open(Menu::Costume).selectedMenu(), Menu::Costume);
    EXPECT_FALSE(tab("Tab_Arena")->activeSelf()) << "there is nothing in it";
    open().Close();
    EXPECT_EQ(open().selectedMenu(), Menu::Costume) << "as the player left it";
    // Takes the pets' goods out of their menu. The table sorts its entries after loading, so that
    // step is repeated below; then the empty menu gives way to another.
    for (const char* each : {"PetCookies", "PetRoasts", "SilverBells"})
        entry(each).menu = {Menu::UnAbleStore};
    changeable(Data::LoadedTable<StoreTable>()).OnPostLoadData(false);
    EXPECT_EQ(open(Menu::Pet).selectedMenu(), Menu::Summon);

    // std::any keeps the exact type, so this has to be a pointer to const: a StoreData* would be a
    // different parameter.
    const StoreData* const wanted = &entry("WrappingPapers");
    EXPECT_EQ(open(wanted).selectedMenu(), Menu::Consumption);
    EXPECT_TRUE(question().isActive());
    EXPECT_FALSE(Scenes::find<CloseBtn>()) << "it would close the store behind the question";
    EXPECT_TRUE(tile("WrappingPapers")->isActive());
    WindowManager::get<StoreWindow>(false)->Close();
    EXPECT_FALSE(question().isActive()) << "it stayed, under what was behind the store";

    TestEdition thai;
    thai.settings.runtimeStage = BuildStage::ASPEN;
    // In this edition the gold menu is not to be had, so the store opens at another one.
    EXPECT_EQ(open(Menu::Gold).selectedMenu(), Menu::Crystal);
}

TEST_F(StoreWindowTest, WhatIsOverLeavesTheShelf) {
    const DateTimeOffset end = TimeUtil::Now().toLocal() + 20 * DateTimeOffset::ticksPerSecond;
    PeriodDateTime period;
    period.periodType = PeriodDateTime::PeriodType::Absolute;
    period.dateTime = end;
    entry("Horns").periodEnd = period;
    open(Menu::Consumption);
    EXPECT_TRUE(tile("Horns")->isActive());
    client.wait(22);
    // The tile may be gone, or still there but hidden; both count as off the shelf.
    EXPECT_FALSE(tile("Horns") && tile("Horns")->isActive());
}

// Each opening would else add a routine that draws it for ever.
TEST_F(StoreWindowTest, IsDrawnOnceAMinuteHoweverOftenItIsShown) {
    open();
    client.wait(30);
    open();
    SceneObject& sold = *tab("Tab_Gold");
    // The store was opened at 0 and again at 30, and the tab is hidden at 55. A routine left from
    // the first opening would show it at 60, before the check at 65. That of the second does so at
    // 90, before the check at 95.
    client.wait(25);
    sold.setActive(false);
    client.wait(10);
    EXPECT_FALSE(sold.activeSelf()) << "drawn by the first opening";
    client.wait(30);
    EXPECT_TRUE(sold.activeSelf());
}

TEST_F(StoreWindowTest, SeparatesThousandsOfPrices) {
    entry("VaultOfGold").img = {}; // so that it has the picture of gold, with its number
    open(Menu::Gold);
    // The amount on the picture is written without a separator, the price with one.
    EXPECT_EQ(tile("VaultOfGold")->itemIcon->tmp_num->text, "130000");
    EXPECT_EQ(tile("VaultOfGold")->price->tmp_num->text, "1,000");
}

TEST_F(StoreWindowTest, KnowsWhereThingsAreSold) {
    IStore& store = IStore::get();
    EXPECT_EQ(store.FindMenuCategory(RewardType::WarpPoint, Menu::None), Menu::Consumption);
    // The second argument is what comes back when no menu sells the thing.
    EXPECT_EQ(store.FindMenuCategory(RewardType::SkyLight, Menu::Arena), Menu::Arena) << "nobody sells it";
    EXPECT_EQ(store.FindMenuCategory(itemType("SilverBell"), Menu::None), Menu::Pet);
    EXPECT_TRUE(store.sells(Menu::Gold));
    EXPECT_FALSE(store.sells(Menu::Arena));
    // These are the entries of the gold menu. With all of them locked, it counts as selling
    // nothing.
    for (const char* each : {"PurseOfGold", "ChestOfGold", "VaultOfGold", "HuntersPurse"})
        lockInStore(game.server, each, 1);
    // The locks are set on the server, so the client needs a moment to hear of them.
    client.wait(0.3f);
    EXPECT_FALSE(store.sells(Menu::Gold));
}

} // namespace
} // namespace game
