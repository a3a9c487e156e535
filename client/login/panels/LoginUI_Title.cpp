/*
 * Starts the login flow from the title, by a tap or by itself. Open decides from saved data
 * whether to go on without the player; both ways meet in startLoginSub, which starts the flow and,
 * if it is given an account type, selects that at once. Without a type the choice is left to the
 * player.
 */
#include "client/login/panels/LoginUI_Title.h"

#include "client/app/log/MYLOG.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/login/panels/LoginSceneUI.h"
#include "client/platform/AppHelper.h"
#include "client/platform/signin/PGSSystem.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/toasts/Toast.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LoginUI_Title, LoginUI, Btn_SelectLogin)

void LoginUI_Title::onCreate() {
    GUIHelper::AddButtonHandler(Btn_SelectLogin, [this] { startLoginSub(AccountType::None); });
}

// Whoever has signed in with Google in an old edition did so by Play Games.
static AccountType savedType() {
    const auto type = AccountType{ClientSaveData::PlatformLoginType.get()};
    // The new type is written back and the version goes from 2 to 0, so this happens once and a
    // later choice of Google stays Google.
    if (type != AccountType::Google || ClientSaveData::GPGSVersionType.get() != 2) return type;
    ClientSaveData::PlatformLoginType.set(static_cast<int32_t>(AccountType::PGS));
    ClientSaveData::GPGSVersionType.set(0);
    return AccountType::PGS;
}

void LoginUI_Title::Open() {
    GUIHelper::SetInteractable(Btn_SelectLogin, true);
    const AccountType type = savedType();
    const bool autoLogin = ClientSaveData::PlatformAutoLogin.get();
    MYLOG::Log("LoginUI_Title", "startPlatformLogin autoLogin = {0} {1}", autoLogin, type);
    const bool isFirstTime = !ClientSaveData::PGSFirstLogined.get() &&
                             !BuildSetting::currentSetting().useFirebaseLogin && PGSSystem::isSupportPGS();
    // The flag is saved before the attempt, so this first try with Play Games is made once,
    // however it ends. It takes precedence over a saved type.
    if (isFirstTime) {
        ClientSaveData::PGSFirstLogined.set(true);
        ClientSaveData::PlatformAutoLogin.set(true);
        ClientSaveData::PlatformLoginType.set(static_cast<int32_t>(AccountType::PGS));
        startLoginSub(AccountType::PGS);
    } else if (autoLogin) {
        startLoginSub(type);
    }
}

void LoginUI_Title::startLoginSub(AccountType autoLoginType) {
    GUIHelper::SetInteractable(Btn_SelectLogin, false, Toast::Key("loginflow.waitprocess"));
    // Whoever taps the button wants to choose, so the next visit will not sign in by itself unless
    // the setting is turned on again.
    if (autoLoginType == AccountType::None) ClientSaveData::PlatformAutoLogin.set(false);
    loginSceneUI().StartLoginFlow();
    // Fetched after StartLoginFlow, since that call is what starts the flow.
    const auto flow = loginFlow();
    if (flow && autoLoginType != AccountType::None) flow->SelectLogin(autoLoginType);
}

void LoginUI_Title::Close() {
    messageWnd().ShowYesNo("confirm_quitapp", [](bool yes) {
        if (yes) AppHelper::Quit();
    });
}

} // namespace game
