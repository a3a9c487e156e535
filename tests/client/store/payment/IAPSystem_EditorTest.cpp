/*
 * Buys through the store of the editor, where two windows let a developer choose the answers of
 * the store and of the receipt check. The fixture puts this store in place and restarts the
 * client, and tap() answers each window as it appears.
 */
#include "client/store/payment/IAPSystem_Editor.h"

#include "client/store/payment/IAPPaymentTestWindow.h"
#include "client/store/payment/IAPReceiptTestWindow.h"
#include "server/subjects/operators/Managers.h"
#include "tests/support/client/PlayedPayments.h"

namespace game {
namespace {

class IAPSystem_EditorTest : public PlayedPayments {
protected:
    // The restart comes after the choice of the system, so the client starts with it.
    IAPSystem_EditorTest() {
        system = &typeOf<IAPSystem_Editor>();
        restart();
        managers.of(player->there()) = true;
    }
    // Taps a button of the window as soon as it is there.
    template <class Window>
    void tap(Ref<Button> Window::*button) {
        EXPECT_TRUE(client.soon([] { return Scenes::find<Window>() != nullptr; }));
        client.frames(2);
        client.click(Scenes::find<Window>()->*button);
        client.frames(2);
    }
};

// A cancelled payment leaves its record behind. TryLater keeps the second purchase open, so a
// refresh brings its receipt again.
TEST_F(IAPSystem_EditorTest, LetsTheDeveloperAnswer) {
    InAppMgr::BuyQuery(row("AdventurerPack"));
    tap(&IAPPaymentTestWindow::Btn_Cancel);
    EXPECT_TRUE(becomes("Canceled/Canceled "));
    InAppMgr::BuyQuery(row("AdventurerPack"));
    tap(&IAPPaymentTestWindow::Btn_Ok);
    tap(&IAPReceiptTestWindow::Btn_TryLater);
    payments().startAutoRefresh(true); // the store brings it again
    tap(&IAPReceiptTestWindow::Btn_Ok);
    EXPECT_TRUE(becomes("Canceled/Canceled ReadyForConfirm/ReadyForConfirm "));
    receive();
    payments().startAutoRefresh(true);
    wait(20);
    EXPECT_FALSE(Scenes::find<IAPReceiptTestWindow>()) << "the store has forgotten it";
}

} // namespace
} // namespace game
