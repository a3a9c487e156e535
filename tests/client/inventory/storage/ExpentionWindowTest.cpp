/*
 * Plays the purchase of more places for the warehouse and the bag. A window offers one step; a yes
 * buys it through the server, and the window then either shows the next step or closes. Client and
 * server hold a TeamInfo each, so the tests set gold and sizes on both sides before buying and,
 * for the warehouse, compare both afterwards.
 */
#include "client/inventory/storage/ExpentionWindow.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/inventory/bag/InventoryWidget.h"
#include "client/inventory/storage/StorageWidget.h"
#include "client/ui/windows/Window.h"
#include "core/generic/EventLink.h"
#include "data/parameters/GameParameters.h"
#include "data/store/StoreTable.h"
#include "messages/store/BuyItem.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

class ExpentionWindowTest : public PlayedBag {
protected:
    ExpentionWindowTest() {
        // Enough for two steps of the warehouse, which take 1000 together. The 200 left over do
        // not pay for a third.
        for (TeamInfo* each : bothSides(player)) each->team.gold = 1200;
    }
};

TEST_F(ExpentionWindowTest, SellsOneStepAfterTheOther) {
    std::string sound;
    const EventLink hearing(SoundPlayer::sfxWanted, [&](const std::string& each) { sound = each; });
    StorageWidget::OnExpandWarehouse();
    EXPECT_EQ(sound, "message_box");
    auto* const window = WindowManager::get<ExpentionWarehouseWindow>(false);
    ASSERT_TRUE(window && window->isActive());
    client.frames(2);
    EXPECT_EQ(window->before->text + " " + window->after->text + ", " + window->addCount->label()->text,
              "20 30, +10 places");
    // Two calls before the answer must buy one step. If both counted, the window would show 40 as
    // its next start and not 30.
    for (int i = 0; i < 2; ++i) window->OnYes(); // faster than the answer
    client.wait(0.5f);
    EXPECT_EQ(toast(), "Bought!");
    EXPECT_TRUE(window->isActive());
    EXPECT_EQ(window->before->text, "30") << "the next step";
    click(window->Btn_Yes);
    for (TeamInfo* each : bothSides(player)) {
        // Two steps of 10 on top of the first 20.
        EXPECT_EQ(each->team.CurrentWarehouseSize(), 40);
        EXPECT_EQ(each->team.gold, 200);
    }
    // Now the gold is short: the window gives way to a message, and the size stays at 40.
    click(window->Btn_Yes);
    EXPECT_TRUE(MessageWindow::isMessageWindowActive()) << "the way to the store";
    EXPECT_FALSE(window->isActive());
    EXPECT_EQ(mine().team.CurrentWarehouseSize(), 40);
}

TEST_F(ExpentionWindowTest, ComesOnlyWithSomethingToBuy) {
    const auto isOffered = [] {
        const auto* const window = WindowManager::get<ExpentionInvenWindow>(false);
        return window && window->isActive();
    };
    auto& step = changeable(*Data::LoadedTable<StoreTable>().Get("BagPlaces"));
    auto& sold = changeable(Data::LoadedTable<GameParameters>()).expandInventoryParameters.expandStoreId;
    // Points the offer at a store row that does not exist and keeps the real id, which is put back
    // before the next case. Without a row no window may open.
    const std::string id = std::exchange(sold, "Nothing");
    InventoryWidget::OnExpandInventory();
    EXPECT_FALSE(isOffered());
    sold = id;
    // A limit of 0 leaves nothing to buy, and the player is told so. The old limit returns below,
    // or the last case could not buy either.
    const int32_t limit = std::exchange(step.restrictLimit, 0);
    InventoryWidget::OnExpandInventory();
    EXPECT_EQ(toast(), "Your bag cannot become any larger.");
    step.restrictLimit = limit;
    // With 170 there is just one step left. Buying it brings the size to 200, and the window
    // closes with a toast where the warehouse went on to its next step.
    for (TeamInfo* each : bothSides(player)) each->team.maxInventory = 170;
    EXPECT_TRUE(ButtonHandler::OnExpandInventory());
    EXPECT_TRUE(isOffered());
    click(WindowManager::get<ExpentionInvenWindow>(false)->Btn_Yes);
    EXPECT_EQ(mine().team.CurrentInventorySize(), 200);
    EXPECT_EQ(toast(), "Your bag cannot become any larger.") << "that was the last step";
    EXPECT_FALSE(isOffered());
}

} // namespace
} // namespace game
