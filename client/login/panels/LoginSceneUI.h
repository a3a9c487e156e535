#pragma once

#include "client/app/options/OptionNationWindow.h"
#include "client/login/panels/LoginUI_Platform.h"
#include "client/login/panels/LoginUI_SelectGameServer.h"
#include "client/login/panels/LoginUI_Title.h"
#include "client/login/panels/LoginUI_Withdrawal.h"
#include "client/login/panels/PGSListWindow.h"

namespace game {

// Lets the player sign in: it runs the sign-in, asks him what that has to know, each question on a panel of
// its own, and tells him what went wrong. Then it begins anew.
class LoginSceneUI : public Component, public LoginModule::IHandler {
public:
    Ref<Label> tmp_status;
    Ref<SceneObject> connecting; // shown while a server is asked
    Ref<LoginUI_Title> loginUI_Title;
    Ref<LoginUI_Platform> loginUI_Platform;
    Ref<LoginUI_SelectGameServer> loginUI_SelectGameServer;
    Ref<LoginUI_Withdrawal> loginUI_Withdrawal;
    Ref<PGSListWindow> pgsListWindow;
    Ref<OptionNationWindow> nationWindow;
    Ref<Button> btnChangeLanguage; // hidden where there is only one
    // A second one for Taiwan's main edition, while nobody signs in. May be absent.
    Ref<Button> btnChangeLanguageMiddle;

    Routine Show(); // once, when everything is there: the terms come first

    // --- The panels ---

    // Shows a panel in place of the one before.
    template <class T>
    T& OpenUI(const Ref<T>& panel) {
        HideAllUI();
        _loginUI = panel;
        panel->object()->setActive(true);
        return *panel;
    }
    void HideAllUI();
    void CloseWithdrawal(); // the account stays as it is

    // --- The sign-in that runs ---

    const std::shared_ptr<LoginFlow>& loginFlow() const { return loginFlow_; } // null for none
    void StartLoginFlow();                                                     // unless one runs
    void cancelLoginFlow();
    void restartLoginFlow(); // at once, with the account that is saved by then
    // The next sign-in asks with which account, in place of taking the last one.
    static void forgetAccount();
    // Tells the player of an account that was refused. The next sign-in asks for one again.
    void processPlatformLoginFail(LoginErrorType errType, const std::string& errDetailType,
                                  const std::string& errmsg);

    void OnProcessResultSet(const LoginStep& step) override;
    void OnProcessStateChanged(bool processing) override;
    bool OnProcessError(const ErrorInfo& errorInfo) override;
    void OnProcessStatus(const std::string& msg) override { tmp_status->setText(msg); }

    void onCreate() override;
    void onFrame() override;
    void onMessage(std::string_view message, const std::any&) override; // "GoBack" of a close button
    void onDestroy() override;
    COMPONENT

private:
    void SetActiveBtnChangeLanguageMiddle(bool active) const;
    void goBack();
    void registerHandlers();
    void checkAccountBindingAlert(const LoginStep::PlatformSvr_CheckAccount& check);
    void checkOpenPGSListWindow();
    void closePGSListWindow();
    void OnLoginFlowComplete(bool success);
    Routine processLogout();
    Routine LogOut(AccountType accountType);

    std::shared_ptr<LoginFlow> loginFlow_;
    Ref<LoginUI> _loginUI; // the open panel, or none
    bool readyToLoginFlow_ = false;
    bool restartLogin_ = false;
    bool pgsToGuestContinue_ = false; // the next sign-in is that of a guest
};

} // namespace game
