/*
 * Opens a test window for a payment and runs the action that belongs to the button pressed.
 */
#include "client/store/payment/IAPPaymentTestWindow.h"

#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(IAPPaymentTestWindow, PopupWindow, titleText, msgText, Btn_Ok, Btn_Cancel, Btn_Close)

IAPPaymentTestWindow* IAPPaymentTestWindow::Show(Action onOk, Action onCancel, const std::string& text) {
    IAPPaymentTestWindow* const window = open("ui/IAPPaymentTestWindow", wnd);
    if (!window) return nullptr;
    window->onOk = std::move(onOk);
    window->onCancel = std::move(onCancel);
    if (!text.empty()) window->msgText->setText(text);
    return window;
}

void IAPPaymentTestWindow::onCreate() {
    object()->keepAcrossScenes(); // the hero may arrive in another field meanwhile
    GUIHelper::AddButtonHandler(Btn_Ok, [this] { answer(onOk); });
    GUIHelper::AddButtonHandler(Btn_Cancel, [this] { answer(onCancel); });
    // Close may already destroy the window, so a Ref is held and tested before Destroy.
    GUIHelper::AddButtonHandler(Btn_Close, [self = Ref(this)] {
        self->Close();
        if (self) self->Destroy();
    });
}

void IAPPaymentTestWindow::answer(const Action& action) {
    const Action chosen = action; // it goes with the window
    Destroy();
    // Runs after the window is gone, so the action may open another one but must not rely on this
    // one. An empty action is skipped.
    if (chosen) chosen();
}

} // namespace game
