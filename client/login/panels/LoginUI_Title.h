#pragma once

#include "client/login/panels/LoginUI.h"
#include "engine/ui/Button.h"

namespace game {

// Begins the sign-in: by itself for players who have chosen an account before.
class LoginUI_Title : public LoginUI {
public:
    Ref<Button> Btn_SelectLogin;

    void Open();
    void Close() override; // asks whether to leave the game

    void onCreate() override;
    COMPONENT

private:
    // None lets the player choose.
    void startLoginSub(AccountType autoLoginType);
};

} // namespace game
