#pragma once

#include "client/ui/messages/PopupWindow.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// Asks for a payment in place of a store that takes money.
class IAPPaymentTestWindow : public PopupWindow {
public:
    using Action = std::function<void()>;

    Ref<Label> titleText, msgText;
    Ref<Button> Btn_Ok, Btn_Cancel, Btn_Close;

    // Whoever closes it in another way answers nothing. The text says what is bought; without one there is
    // that of the template.
    static IAPPaymentTestWindow* Show(Action onOk, Action onCancel, const std::string& text = {});

    void onCreate() override;
    COMPONENT

private:
    void answer(const Action& action);

    Action onOk, onCancel;
    inline static Ref<IAPPaymentTestWindow> wnd;
};

} // namespace game
