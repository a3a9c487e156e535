#pragma once

#include <utility>
#include <vector>

#include "client/assets/text/LabelLocalFormat.h"
#include "client/login/panels/LoginUI.h"
#include "engine/ui/Button.h"

namespace game {

// Offers the ways to sign in. For players who have chosen one before it stays empty.
class LoginUI_Platform : public LoginUI {
public:
    Ref<SceneObject> objBase; // holds the buttons
    Ref<Button> Btn_PlatformGuest, Btn_PlatformGoogle, Btn_PlatformFB, Btn_PlatformApple,
        Btn_PlatformMetamask, Btn_PlatformPGS, Btn_PlatformHuawei;
    Ref<Button> Btn_PlatformContinuePGS; // for whom there is one game account behind Play Games
    Ref<LabelLocalFormat> continuePGSMsg;

    void Open();
    void Close() override {}

    void onCreate() override;
    COMPONENT

private:
    void SelectLogin(AccountType accountType);
    void choose(AccountType accountType);
    void setButtonsInteractable(bool interactable);
    void refreshPGS(bool interactable);
    static bool isPGSContinueLogin();

    bool _lastInteractable = false;
};

} // namespace game
