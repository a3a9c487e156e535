#pragma once

#include "client/login/panels/LoginUI.h"
#include "engine/ui/Button.h"

namespace game {

// Tells the player of an account that it has been given up.
class LoginUI_Withdrawal : public LoginUI {
public:
    Ref<Button> btnClose;

    void Open() {}
    void Close() override;

    void onCreate() override;
    COMPONENT
};

} // namespace game
