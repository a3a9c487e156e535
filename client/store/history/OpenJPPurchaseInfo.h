#pragma once

#include "client/ui/messages/PopupWindow.h"
#include "engine/ui/Button.h"
#include "records/cash/JpTradeInfoSchema.h"

namespace game {

// Asks for the player's age, where the law limits what young players spend.
class OpenJPPurchaseInfo : public PopupWindow {
public:
    Ref<Button> Btn_Age15Under, Btn_Age19Under, Btn_Age20Over, Btn_Close;

    static OpenJPPurchaseInfo* ShowJPPurchase();
    static void CloseWnd() { dismiss(wnd); }

    void onCreate() override;
    COMPONENT

private:
    static void OnSelectAge(OpenJPPurchaseInfoAgeType age);

    inline static Ref<OpenJPPurchaseInfo> wnd;
};

} // namespace game
