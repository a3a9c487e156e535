#pragma once

#include <cstdint>

#include "client/ui/windows/Parts.h"

namespace game {

// Takes the code of a coupon. What it is good for comes by mail.
class CouponWindow : public ModalWindow {
public:
    Ref<TextInput> input;
    Ref<Button> Btn_Confirm, Btn_Close;

    void OnConfirm();
    void OnResult(int32_t resultCode); // of a PacketCouponResult
    void onCreate() override;
    void Show(bool show) override;
    COMPONENT

private:
    bool isAsking_ = false;
};

} // namespace game
