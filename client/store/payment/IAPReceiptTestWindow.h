#pragma once

#include "client/ui/messages/PopupWindow.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// Lets developers answer in place of the platform server, which has got a receipt.
class IAPReceiptTestWindow : public PopupWindow {
public:
    using Action = std::function<void()>;

    Ref<Label> titleText, msgText;
    Ref<Button> Btn_Ok, Btn_InvalidReceipt, Btn_TryLater;

    static IAPReceiptTestWindow* Show(Action onOk, Action onInvalidReceipt, Action onTryLater);

    void onCreate() override;
    COMPONENT

private:
    void answer(const Action& action);

    Action onOk, onInvalidReceipt, onTryLater;
    inline static Ref<IAPReceiptTestWindow> wnd;
};

} // namespace game
