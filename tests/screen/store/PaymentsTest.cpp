/*
 * Opens the sample payment question with a product text and then the receipt window, and looks at
 * both. The payment window is destroyed in between, so that it does not stay behind the receipt.
 * Without a display the test is skipped.
 */
#include "client/store/payment/IAPPaymentTestWindow.h"
#include "client/store/payment/IAPReceiptTestWindow.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(Payments, AskInTheSampleGame) {
    TestClient client;
    TestWindow window(client);
    if (!window) GTEST_SKIP() << "no display";
    auto* const payment = IAPPaymentTestWindow::Show({}, {}, "Starter pack\n₩1,100");
    window.lookUprightToo("payment");
    payment->Destroy();
    IAPReceiptTestWindow::Show({}, {}, {});
    window.lookUprightToo("receipt");
}

} // namespace
} // namespace game
