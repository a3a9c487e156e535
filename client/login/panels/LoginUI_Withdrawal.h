#pragma once

#include "client/login/WithdrawalFlow.h"
#include "client/login/panels/LoginUI.h"
#include "engine/ui/Button.h"

namespace game {

// Gives up the player's account, or takes that back: for either he signs in with it once more.
class LoginUI_Withdrawal : public LoginUI {
public:
    Ref<Button> btnClose;
    Ref<SceneObject> objWithdrawalProcess; // to give it up, with a button for its platform
    Ref<Button> Btn_PlatformGuest, Btn_PlatformGoogle, Btn_PlatformFB, Btn_PlatformApple,
        Btn_PlatformMetamask, Btn_PlatformPGS;
    Ref<SceneObject> objWithdrawalStop; // to take it back
    Ref<Button> Btn_WithdrawalStop;

    void Open(); // as WithdrawalManager has it
    bool ClosePopUp() override;
    void Close() override; // whatever runs ends first

    void onCreate() override;
    COMPONENT

private:
    using Way = std::pair<Ref<Button>, AccountType>;
    std::vector<Way> ways() const;
    void refreshBtns(bool interactable);
    void CancelWithdrawal();
    void OnWithdrawalFlowComplete(bool success);
    Routine sayGoodbye();

    std::shared_ptr<WithdrawalFlow> withdrawalFlow_; // null unless it runs
    std::shared_ptr<const WithdrawalInfo> withdrawalInfo_;
};

} // namespace game
