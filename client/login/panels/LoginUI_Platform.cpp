/*
 * Offers the ways to sign in and hands the chosen one to the running LoginFlow. Open and a change
 * of nation both go through setButtonsInteractable, which decides for each button whether it is
 * shown and whether it can be pressed, and leaves the Play Games buttons to refreshPGS. A press
 * goes to SelectLogin, which may ask about a guest account first, and then to choose, which locks
 * the buttons.
 */
#include "client/login/panels/LoginUI_Platform.h"

#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/text/LocalData.h"
#include "client/platform/signin/FirebaseLoginHelper.h"
#include "client/platform/signin/LoginPlatformManager.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "engine/device/Application.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LoginUI_Platform, LoginUI, objBase, Btn_PlatformGoogle, Btn_PlatformApple, Btn_PlatformFB,
         Btn_PlatformMetamask, Btn_PlatformPGS, Btn_PlatformContinuePGS, Btn_PlatformHuawei,
         Btn_PlatformGuest, continuePGSMsg)

void LoginUI_Platform::onCreate() {
    // Both Play Games buttons lead to the same type; refreshPGS shows at most one of them.
    const std::pair<Ref<Button>, AccountType> ways[] = {
        {Btn_PlatformGuest, AccountType::Guest},     {Btn_PlatformMetamask, AccountType::Metamask},
        {Btn_PlatformGoogle, AccountType::Google},   {Btn_PlatformApple, AccountType::Apple},
        {Btn_PlatformFB, AccountType::Facebook},     {Btn_PlatformPGS, AccountType::PGS},
        {Btn_PlatformContinuePGS, AccountType::PGS}, {Btn_PlatformHuawei, AccountType::Huawei}};
    for (const auto& [button, type] : ways) {
        GUIHelper::AddButtonHandler(button, [this, type] { SelectLogin(type); });
    }
    // Repeats the last state, so a change during a sign-in doesn't unlock the buttons that choose
    // has locked.
    listen(LocalData::onNationChanged, [this](LanguageType) { setButtonsInteractable(_lastInteractable); });
}

void LoginUI_Platform::Open() {
    // With an automatic sign-in the panel is open but its content stays hidden, as there is
    // nothing to choose.
    objBase->setActive(!ClientSaveData::PlatformAutoLogin.get());
    setButtonsInteractable(true);
}

// --- What is offered ---

void LoginUI_Platform::setButtonsInteractable(bool interactable) {
    _lastInteractable = interactable;
    const RegionSetting& edition = BuildSetting::currentSetting();
    const auto offer = [=](Button* button, AccountType type, bool enabled) {
        // A button needs both the edition's switch and a platform system for its type, or it is
        // hidden. interactable only decides whether a shown one can be pressed.
        GUIHelper::SetActiveAndInteractable(button, enabled && LoginPlatformManager::HasSystem(type),
                                            interactable);
    };
    offer(Btn_PlatformGoogle, AccountType::Google, edition.enableGoogleLogin);
    offer(Btn_PlatformFB, AccountType::Facebook,
          edition.enableFacebookLogin && VersionCheckModule::serverGroup() != "REVIEW");
    offer(Btn_PlatformApple, AccountType::Apple, edition.enableAppleLogin);
    offer(Btn_PlatformMetamask, AccountType::Metamask, edition.enableMetamaskLogin);
    offer(Btn_PlatformHuawei, AccountType::Huawei, edition.enableHuaweiLogin);
    offer(Btn_PlatformGuest, AccountType::Guest, edition.enableGuestLogin || Application::isDevelopment);
    // Must come after the guest button was offered, because refreshPGS may hide that button again.
    refreshPGS(interactable);
}

bool LoginUI_Platform::isPGSContinueLogin() {
    const auto list = LoginModule::Instance->platformSvr_PGSList();
    // With exactly one game account there is nothing to pick, so the button can name the user it
    // continues with.
    return list && list->subid_list.size() == 1;
}

void LoginUI_Platform::refreshPGS(bool interactable) {
    const RegionSetting& edition = BuildSetting::currentSetting();
    const bool continues = edition.useFirebaseLogin || isPGSContinueLogin();
    const bool enabled = edition.enablePGSLogin && LoginPlatformManager::HasSystem(AccountType::PGS);
    GUIHelper::SetActiveAndInteractable(Btn_PlatformContinuePGS, enabled && continues, interactable);
    GUIHelper::SetActiveAndInteractable(Btn_PlatformPGS, enabled && !continues, interactable);
    if (edition.useFirebaseLogin) {
        continuePGSMsg->setString(LocalStringMgr::getString("LoginScene", "btn_pgsname"));
        return;
    }
    // This looks at continues alone, so the guest button goes even where Play Games itself isn't
    // offered.
    if (continues) Btn_PlatformGuest->object()->setActive(false);
    const auto list = LoginModule::Instance->platformSvr_PGSList();
    continuePGSMsg->setParams({list ? list->PGSUserName : ""});
}

// --- The choice ---

void LoginUI_Platform::choose(AccountType accountType) {
    // Locked before the flow hears of the choice, so a second press can't choose again.
    setButtonsInteractable(false);
    if (const auto flow = loginFlow()) flow->SelectLogin(accountType);
}

void LoginUI_Platform::SelectLogin(AccountType accountType) {
    FirebaseLoginHelper::GuestBindingMode = false; // an earlier attempt may have failed
    // Only a saved anonymous Firebase user who picks another type is asked; choosing Guest keeps
    // that user.
    const bool losesGuest = BuildSetting::currentSetting().useFirebaseLogin &&
                            ClientSaveData::FirebaseAnonymousUser.get() && accountType != AccountType::Guest;
    if (!losesGuest) return choose(accountType);
    const auto answered = [self = Ref(this), accountType](MessageWindowResultType answer) {
        if (!self) return;
        // Yes goes on with the chosen type. Other signs in as the guest with GuestBindingMode set,
        // and any other answer leaves the panel as it was, with its buttons still unlocked.
        if (answer == MessageWindowResultType::Yes) self->choose(accountType);
        if (answer != MessageWindowResultType::Other) return;
        FirebaseLoginHelper::GuestBindingMode = true;
        self->choose(AccountType::Guest);
    };
    MessageWindow::ShowYesOtherNo("firebaseAnonymousdeleted", answered,
                                  LocalStringMgr::getString("LoginScene", "btn_guestbinding.txt"));
}

} // namespace game
