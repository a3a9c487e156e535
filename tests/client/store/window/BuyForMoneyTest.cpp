/*
 * Buys crystals for money, once as a player who has to pay and once as a tester who gets them at
 * once. For the player the way leads from the tile to the question and on to a payment that waits,
 * until receive() brings the crystals to both sides, and the tile's text follows each step.
 */
#include "client/store/cells/StoreListItem.h"
#include "client/store/confirm/StoreConfirmWindow.h"
#include "client/store/window/StoreWindow.h"
#include "client/ui/windows/Window.h"
#include "server/subjects/operators/Managers.h"
#include "tests/support/Changeable.h"
#include "tests/support/client/PlayedPayments.h"

namespace game {
namespace {

TEST_F(PlayedPayments, GoFromTheShelfIntoThePurse) {
    StoreData& offer = changeable(*row("Crystals60"));
    offer.restrictType = StoreRestrictType::Account;
    offer.restrictLimit = 1;
    auto* const window = WindowManager::open<StoreWindow>(false, StoreMenuCategory::Crystal);
    client.frames(3);
    const auto tiles = window->object()->allInTree<StoreListItem>();
    // Compares addresses, not ids: the tile has to show the very row that was limited to one
    // above.
    const auto tile = std::ranges::find(tiles, &offer, &StoreListItem::data);
    ASSERT_NE(tile, tiles.end());
    client.click(*tile);
    client.frames(3);
    const auto& question = *WindowManager::get<StoreConfirmWindow>(false);
    client.click(question.Btn_Confirm);
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
    client.frames(3);
    EXPECT_FALSE(question.isActive()) << "there is no second one for him";
    EXPECT_EQ((*tile)->tmp_purchase->text, "Being paid for");
    // Read only now, so that crystals given before the payment was received would make the sum
    // wrong.
    const int64_t before = mine().getPoint(RewardType::Crystal);
    receive();
    EXPECT_EQ(mine().getPoint(RewardType::Crystal), before + 60);
    EXPECT_EQ(player->theirs().getPoint(RewardType::Crystal), before + 60);
    client.frames(3);
    EXPECT_EQ((*tile)->tmp_purchase->text, "You have it");
}

// The question stayed open, though nobody can say yes any more.
TEST_F(PlayedPayments, TestersHaveItAtOnce) {
    StoreData& offer = changeable(*row("Crystals60"));
    // Client and server each have their own mark for testers, so both are set.
    LoginModule::Instance->user()->isManager = true;
    managers.of(player->there()) = true;
    StoreConfirmWindow::Show(offer, nullptr);
    const auto& question = *WindowManager::get<StoreConfirmWindow>(false);
    const int64_t before = mine().getPoint(RewardType::Crystal);
    // Taps the title, not the button that confirms.
    const auto tapThrice = [&] {
        for (int i = 0; i < 3; ++i) client.click(question.title);
        client.frames(3);
    };
    tapThrice();
    EXPECT_EQ(mine().getPoint(RewardType::Crystal), before + 60);
    EXPECT_TRUE(question.isActive());
    // A limit of 0 leaves nothing to buy, so the next taps have to close the question instead of
    // giving crystals.
    offer.restrictType = StoreRestrictType::Account;
    offer.restrictLimit = 0;
    tapThrice();
    EXPECT_FALSE(question.isActive());
}

} // namespace
} // namespace game
