/*
 * Buys from the sample payments in place of a real store, with the player asked in a window each
 * time. He refuses the first purchase and accepts the second, and the states of both are read in
 * order.
 */
#include "tools/Client/SamplePayments.h"

#include "client/net/stores/IMarket.h"
#include "client/store/payment/IAPPaymentTestWindow.h"
#include "tests/support/client/PlayedPayments.h"

namespace game {
namespace {

TEST_F(PlayedPayments, AskThePlayerOfTheSampleGame) {
    const SamplePayments sample(folder.path / "sample.json");
    // Cleared, and the sample served, before the client connects.
    IAPSystemBase::ownPlatformServer.clear();
    sample.serve(game.server);
    connect();
    EXPECT_EQ(IMarket::get().getProductCost(*row("AdventurerPack")).price, "5,500");
    using Window = IAPPaymentTestWindow;
    // Looks the window up afresh at each step, so it also finds the one that is there after a
    // change of scene.
    const auto tap = [&](Ref<Button> Window::*button) {
        EXPECT_TRUE(client.soon([] { return Scenes::find<Window>() != nullptr; }));
        client.frames(2);
        EXPECT_TRUE(Scenes::find<Window>()->msgText->text.ends_with("\n₩5,500"));
        client.click(Scenes::find<Window>()->*button);
    };
    InAppMgr::BuyQuery(row("AdventurerPack"));
    tap(&Window::Btn_Close);
    EXPECT_TRUE(becomes("Canceled/Canceled "));
    InAppMgr::BuyQuery(row("AdventurerPack"));
    EXPECT_TRUE(client.soon([] { return Scenes::find<Window>() != nullptr; }));
    // The open question must survive the new scene and still finish the purchase.
    Scenes::load("Village"); // he arrives there meanwhile
    client.frames(2);
    tap(&Window::Btn_Ok);
    EXPECT_TRUE(becomes("Canceled/Canceled ReadyForConfirm/ReadyForConfirm "));
}

} // namespace
} // namespace game
