/*
 * Plays sales to a trader, from taps in the bag list to the answer of the server. A tapped thing
 * moves from itemSelect into the cart of sellWidget, a stack by way of a window that asks for the
 * count, and OnSell sends the cart as one SellItems message. The first test replaces the server's
 * answer with a refusal and then takes that away again, so the same cart is tried twice.
 */
#include "client/inventory/selling/ItemSellWindow.h"

#include <algorithm>

#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/ui/windows/Window.h"
#include "messages/inventory/SellItems.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

TEST_F(PlayedBag, ATraderBuysWhatIsChosen) {
    give("WornSword_C", 901)->strengthen = 9;
    give("WornSword_C", 902);
    giveStack("OakWood", 7);
    auto* const shop = WindowManager::open<ItemSellWindow>(false, std::string("Village.Blacksmith"));
    // Looks for the row by its ID at every tap, after two frames in which the list can catch up
    // with the last change. A thing that is not in the list fails the test here.
    const auto tap = [&](const auto& row) {
        client.frames(2);
        for (SceneObject* each : shop->itemSelect->grid->Objs()) {
            if (each->get<ItemIconWidget>()->ID() == row->ID())
                return client.click(each->get<ItemIconWidget>());
        }
        ADD_FAILURE() << row->ID();
    };
    const auto wood = mine().inventory.findMaterial(itemNumber("OakWood"));
    const auto take = [&](int32_t count) {
        tap(wood);
        auto* const asking = WindowManager::get<ItemSplitWidget>(false);
        // ASSERT_TRUE returns from this lambda alone, not from the test, and needs it to return
        // void.
        ASSERT_TRUE(asking && asking->isActive());
        asking->countSlider->setValue(count);
        asking->Confirm();
    };
    take(5);
    take(5); // two are left
    tap(mine().findItem(901));
    tap(mine().findItem(902));
    // The second request for 5 is cut to the 2 that are left, and both join in one entry: 5 + 2 =
    // 7. With the two swords, which stay apart, the cart has 3 entries.
    EXPECT_EQ(shop->sellWidget->GetItemList().Get(0)->num(), 7);
    EXPECT_EQ(shop->sellWidget->count(), 3);
    // A click in the cart takes the thing out again, so 902 must still be owned after the sale.
    click(shop->sellWidget->grid->Objs().at(2)->get<ItemIconWidget>()); // the plain one of the two swords
    int sales = 0;
    game.server.wire.answer<NetMsg::SellItems>([&](const NetMsg::SellItems& ask) {
        ++sales;
        return refusal(&ask, "item.cannotsell");
    });
    for (int i = 0; i < 2; ++i) shop->sellWidget->OnSell(); // faster than the answer
    EXPECT_TRUE(TestPlayer::soon([&] { return sales > 0; }));
    // Ten more frames give a second request time to arrive. Without them a count of 1 could just
    // mean that the other was late.
    client.frames(10);
    EXPECT_EQ(sales, 1);
    MessageWindow::CloseWnd();
    // With no handler the server sells as usual. Nothing is chosen anew, so the refused cart must
    // have kept its things.
    game.server.wire.answer<NetMsg::SellItems>({});
    click(shop->sellWidget->Btn_Sell);
    EXPECT_TRUE(mine().findItem(902) && !mine().findItem(901));
    EXPECT_EQ(mine().inventory.countMaterial(wood->type()), 0);
    EXPECT_GT(mine().team.gold, 0);
    EXPECT_EQ(mine().team.gold, player.theirs().team.gold);
    EXPECT_TRUE(agrees());
}

// With his cart closed, the list has all that the player owns.
TEST_F(PlayedBag, ATraderWithoutACartOffersAllButTakesNotAll) {
    const auto sword = give("WornSword_C", 901);
    giveStack("StarterBox", 2);
    auto* const shop = WindowManager::open<ItemSellWindow>(false, std::string("Village.Blacksmith"));
    shop->onSelected(sword);
    EXPECT_EQ(std::ranges::count(shop->itemSelect->getFullResItems(), sword), 0);
    shop->sellWidget->Close();
    // The list follows the cart: a sword in the open cart is missing from it, and closing the cart
    // brings the sword back.
    client.frames(2);
    EXPECT_EQ(std::ranges::count(shop->itemSelect->getFullResItems(), sword), 1);

    shop->onSelected(mine().inventory.findMaterial(itemNumber("StarterBox")));
    EXPECT_EQ(toast(), "That cannot be sold.");
    EXPECT_EQ(shop->sellWidget->count(), 0) << "or he would refuse all else, too";
}

} // namespace
} // namespace game
