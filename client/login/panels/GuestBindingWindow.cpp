/*
 * Lets a guest link his account to a platform account. A platform button leads through
 * SelectBinding to StartBinding, a coroutine that waits for the platform and then reports success
 * or a reason for the failure. curBindingWorking_ is set during that wait: it disables the
 * platform buttons, turns away a second attempt and makes Close refuse. After success, succeed
 * stores the platform for signing in, informs linkBindingSuccess and closes the window.
 */
#include "client/login/panels/GuestBindingWindow.h"

#include <algorithm>

#include "client/app/storage/ClientSaveData.h"
#include "client/platform/signin/LoginExceptions.h"
#include "client/platform/signin/LoginPlatformManager.h"
#include "client/ui/windows/Window.h"
#include "core/generic/Type.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"

namespace game {

AUTHORED(GuestBindingWindow, WidgetBase, Btn_PlatformGoogle, Btn_PlatformFB, Btn_PlatformApple,
         Btn_PlatformPGS, Btn_Close, workingUI)

static bool isOfferedBy(AccountType type) {
    const RegionSetting& edition = BuildSetting::currentSetting();
    const std::pair<AccountType, bool> ways[] = {{AccountType::Google, edition.enableGoogleLogin},
                                                 {AccountType::Apple, edition.enableAppleLogin},
                                                 {AccountType::Facebook, edition.enableFacebookLogin},
                                                 {AccountType::PGS, edition.enablePGSLogin}};
    // Both the edition and the client must support the platform. The pair has to match in both
    // halves: with Google switched off the table holds (Google, false), so the count is 0.
    return std::ranges::count(ways, std::pair(type, true)) > 0 && LoginPlatformManager::HasSystem(type);
}
bool GuestBindingWindow::isOffered() {
    using enum AccountType;
    return std::ranges::any_of(std::initializer_list<AccountType>{Google, Apple, Facebook, PGS}, isOfferedBy);
}

void GuestBindingWindow::onCreate() {
    for (const auto& [button, type] : ways()) {
        // The type is copied into the handler, because the list from ways() is a temporary that
        // ends with the loop.
        GUIHelper::AddButtonHandler(button, [this, type = type] { SelectBinding(type); });
    }
    GUIHelper::AddButtonHandler(Btn_Close, [this] { Close(); });
    Btn_PlatformGoogle->object()->toFirst();
    workingUI->setActive(false);
}

std::vector<std::pair<Ref<Button>, AccountType>> GuestBindingWindow::ways() const {
    return {{Btn_PlatformGoogle, AccountType::Google},
            {Btn_PlatformApple, AccountType::Apple},
            {Btn_PlatformFB, AccountType::Facebook},
            {Btn_PlatformPGS, AccountType::PGS}};
}

void GuestBindingWindow::Show(bool show) {
    WidgetBase::Show(show);
    if (!show) return;
    for (const auto& [button, type] : ways()) button->object()->setActive(isOfferedBy(type));
    // Only the result is reset on showing. The working flag is left as it is, so a window shown
    // again during an attempt still has its buttons disabled.
    curBindingSurccess_ = false;
    btnStateChange(curBindingWorking_);
    MessageWindow::ShowOk("guestbindinginfo");
}

bool GuestBindingWindow::Close() {
    if (curBindingWorking_) {
        Toast::ShowMsg(Toast::Key("waitbindingresult"));
        return false;
    }
    // This toast is for a player who leaves without linking. succeed sets the flag before it calls
    // Close and so avoids it.
    if (!curBindingSurccess_) Toast::ShowMsg(Toast::Key("bindingclose"));
    return WidgetBase::Close();
}

void GuestBindingWindow::btnStateChange(bool processing) {
    for (const auto& [button, type] : ways()) GUIHelper::SetInteractable(button, !processing);
    workingUI->setActive(processing);
}

// --- The account ---

void GuestBindingWindow::SelectBinding(AccountType accountType) {
    if (!curBindingWorking_) startForLife(StartBinding(accountType));
}

// The first of these that players can read.
static std::string reasonOf(const std::exception& e) {
    // The order is the preference: for a platform refusal its detail, then its error type, then
    // the name of the exception's type; for others the message, then the type name. An empty
    // result makes StartBinding show the general failure text.
    std::vector<std::string> keys{e.what()};
    if (const auto* const refusal = dynamic_cast<const LoginPlatformException*>(&e)) {
        keys = {refusal->errDetail, toText(refusal->errorType)};
    }
    keys.push_back(Type::named(typeid(e)).name);
    const auto known = std::ranges::find_if(
        keys, [](const auto& key) { return !key.empty() && LocalStringMgr::hasString("errormsgs", key); });
    return known == keys.end() ? "" : *known;
}

Routine GuestBindingWindow::StartBinding(AccountType accountType) {
    btnStateChange(curBindingWorking_ = true);
    PlatformLoginInfo account;
    std::string reason;
    try {
        const Ref<ILoginPlatformSystem> system =
            co_await LoginPlatformManager::GetOrCreateSystem(accountType);
        if (system) account = co_await system->StartBinding(TaskToken());
    } catch (const std::exception& e) {
        reason = reasonOf(e);
    }
    // Runs after a caught exception as well as after an answer. It has to come before succeed,
    // because Close refuses while the flag is set.
    btnStateChange(curBindingWorking_ = false);
    if (account.success) {
        MessageWindow::ShowOk("bindingsuccess");
        co_await until([] { return !MessageWindow::isMessageWindowActive(); }); // however he closes it
        succeed(account.accountType_start);
    } else if (reason.empty()) {
        MessageWindow::ShowOk("bindingfail");
    } else {
        MessageWindow::ShowOk("errormsgs", reason);
    }
}

void GuestBindingWindow::succeed(AccountType accountType) {
    curBindingSurccess_ = true;
    ClientSaveData::PlatformLoginType.set(static_cast<int32_t>(accountType));
    ClientSaveData::PlatformAutoLogin.set(true);
    if (linkBindingSuccess) linkBindingSuccess();
    Close();
}

} // namespace game
