/*
 * Lets a tester choose how the check of a receipt turns out: accepted, invalid or to be tried
 * later. Each button hands its stored action to answer(), which closes the window and then runs
 * it.
 */
#include "client/store/payment/IAPReceiptTestWindow.h"

#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(IAPReceiptTestWindow, PopupWindow, titleText, msgText, Btn_Ok, Btn_InvalidReceipt, Btn_TryLater)

IAPReceiptTestWindow* IAPReceiptTestWindow::Show(Action onOk, Action onInvalidReceipt, Action onTryLater) {
    IAPReceiptTestWindow* const window = open("ui/IAPReceiptTestWindow", wnd);
    if (!window) return nullptr;
    window->onOk = std::move(onOk);
    window->onInvalidReceipt = std::move(onInvalidReceipt);
    window->onTryLater = std::move(onTryLater);
    return window;
}

void IAPReceiptTestWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Ok, [this] { answer(onOk); });
    GUIHelper::AddButtonHandler(Btn_InvalidReceipt, [this] { answer(onInvalidReceipt); });
    GUIHelper::AddButtonHandler(Btn_TryLater, [this] { answer(onTryLater); });
}

void IAPReceiptTestWindow::answer(const Action& action) {
    // A reference would point into the destroyed window, since the argument is one of its own
    // fields.
    const Action chosen = action; // it goes with the window
    Destroy();
    if (chosen) chosen();
}

} // namespace game
