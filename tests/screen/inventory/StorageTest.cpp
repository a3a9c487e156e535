/*
 * Shows the storage next to the bag, the steps for sending and expanding, and the window for
 * selling to a trader. The fixture fills the bag on the player's own side and the warehouse on the
 * other side, so the storage window has to load its contents before a test can use them. Windows
 * opened on the way are closed in turn, down to the main window.
 */
#include "client/hud/MainUI.h"
#include "client/inventory/selling/ItemSellWindow.h"
#include "client/inventory/storage/ExpentionWindow.h"
#include "client/inventory/storage/StorageWindow.h"
#include "client/net/login/LoginModule.h"
#include "client/ui/windows/Window.h"
#include "records/team/SimpleTeamInfo.h"
#include "server/accounts/NewCharacter.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class Storage : public PlayedScreen {
protected:
    void prepare() override {
        uint64_t id = 9000;
        for (const char* each :
             {"FineSword_A", "WornShield_B", "FinePlateCoat", "CopperRing", "WornRobeCoat"}) {
            // The right side of an assignment is evaluated first, so id still has its value from
            // before the increment. Items 9001 to 9005 get 0, 3, 6, 9 and 0: for the first, 9000 %
            // 4 * 3 is 0.
            addItem(each, ++id)->strengthen = static_cast<uint8_t>(id % 4 * 3);
        }
        for (const char* each : {"SmallManaPotion", "StarterBox", "WrappingPaper", "OakWood"})
            addMaterial(each, 12);
        mine().team.gold = 1234567;
        WarehouseInfo& stored = play.player.theirs().warehouse;
        for (const char* each : {"WornBow_A", "HuntersBelt", "FinePlateBoots"})
            stored.addItem(makeItem(each, ++id));
        for (const char* each : {"WolfPelt", "IronOre"}) {
            stored.addMaterial(itemNumber(each), 300);
        }
    }
};

TEST_F(Storage, LiesBesideTheBag) {
    auto* const storage = WindowManager::open<StorageWindow>();
    // The wait begins only if the window was opened. The test stops here if the contents do not
    // come, since front() below needs a warehouse that is not empty.
    ASSERT_TRUE(storage && TestPlayer::soon(StorageWidget::IsWarehouseLoaded));
    look("storage");
    const auto item = mine().warehouse.items.front();
    storage->showDetail(item, true);
    look("storage-details");
    // These two are put into the list of characters before the sending widget is opened, so that
    // there is someone to send to.
    for (const char* name : {"Sister", "Brother"}) {
        const auto team = createCharacter(name, RaceType("ShadowArrow"), 14);
        LoginModule::Instance->teamList()->teamlist.push_back(SimpleTeamInfo::create(team->team, {}));
    }
    storage->OnOpenSendItemWidget(item);
    look("storage-sending");
    storage->sendSealedItemWidget->Close();
    StorageWidget::OnExpandWarehouse();
    look("storage-expansion");
    WindowManager::get<ExpentionWarehouseWindow>(false)->Close();
    storage->Close();
    look("storage-closed");
    // With the storage closed, the player must be back at the main window.
    EXPECT_TRUE(MainUI::instance->isMainWndOpened());
}

TEST_F(Storage, ATraderBuys) {
    auto* const shop = WindowManager::open<ItemSellWindow>();
    ASSERT_TRUE(shop);
    // 9001 is the first item that prepare() put into the bag, the fine sword.
    shop->onSelected(mine().findItem(9001));
    look("selling");
}

} // namespace
} // namespace game
