#include "client/platform/signin/FirebaseWebLoginSystem.h"

#include "client/app/storage/ClientSaveData.h"
#include "client/assets/text/LocalData.h"
#include "client/platform/signin/FirebaseWebAccount.h"
#include "client/platform/signin/Logged.h"
#include "client/platform/signin/SignInPage.h"
#include "client/ui/web/VexaWebWindow.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "data/framework/Data.h"
#include "data/texts/LanguageTable.h"

namespace game {

// The provider's name in the cloud; empty for a guest.
static std::string ConvertToProviderType(AccountType platform) {
    switch (platform) {
        case AccountType::Guest:
            return "";
        case AccountType::Google:
            return "google.com";
        case AccountType::Apple:
            return "apple.com";
        case AccountType::Facebook:
            return "facebook.com";
        default:
            throw ArgumentException(format("The cloud knows no platform {0}", platform));
    }
}

// The language for the provider's page.
static std::string locale() {
    const LanguageTable* const languages = Data::LanguageTable();
    const LanguageData* const language = languages ? languages->Get(LocalData::CurLanguage()) : nullptr;
    return language ? language->isoCode.get() : "en";
}

bool FirebaseWebLoginSystem::isAvailable() const {
    return platform_ == AccountType::Guest || SignInPage::isAvailable();
}

Task<PlatformLoginInfo> FirebaseWebLoginSystem::StartLogin(TaskToken) {
    return logged(ProcessLogin(false));
}
Task<PlatformLoginInfo> FirebaseWebLoginSystem::StartBinding(TaskToken) {
    return logged(ProcessLogin(true));
}

// A guest stays one until somebody else is signed in: he may leave the page.
Task<PlatformLoginInfo> FirebaseWebLoginSystem::ProcessLogin(bool bindingGuest) {
    const std::string provider = ConvertToProviderType(platform_);
    const auto current = FirebaseWebAccount::user();
    if (current && !bindingGuest) {
        if (current->provider == provider) co_return co_await BuildPlatformLoginInfo();
        if (!current->isAnonymous()) FirebaseWebAccount::SignOut();
    }
    struct Attempt { // the next one shall not begin as this player
        bool succeeded = false;
        ~Attempt() {
            if (!succeeded) VexaWebWindow::ClearCache();
        }
    } attempt;
    if (provider.empty()) {
        co_await FirebaseWebAccount::signInAnonymously();
    } else if (!co_await FirebaseWebAccount::SignInWithRedirectAsync(provider, bindingGuest, locale())) {
        co_return PlatformLoginInfo::Fail(LoginErrorType::Canceled);
    }
    const PlatformLoginInfo account = co_await BuildPlatformLoginInfo();
    attempt.succeeded = true;
    co_return account;
}

Task<PlatformLoginInfo> FirebaseWebLoginSystem::BuildPlatformLoginInfo() const {
    const std::string token = co_await FirebaseWebAccount::idToken();
    const auto user = FirebaseWebAccount::user();
    ClientSaveData::FirebaseAnonymousUser.set(user->isAnonymous());
    co_return PlatformLoginInfo{
        .success = true,
        .accountType_start = platform_,
        .accountType_authed = BuildSetting::currentSetting().firebaseAuthedAccountType,
        .accountId = user->id,
        .idToken = token};
}

Routine FirebaseWebLoginSystem::LogOut() {
    const auto user = FirebaseWebAccount::user();
    if (user && !user->isAnonymous()) FirebaseWebAccount::SignOut();
    VexaWebWindow::ClearCache();
    co_return;
}

} // namespace game
