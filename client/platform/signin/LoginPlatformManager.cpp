/*
 * Chooses, creates and keeps the sign-in system for each account type. The edition's settings pick
 * one of three factories, and what that gives, null included, stays in one map until SetSystem
 * replaces it. HasSystem only looks a system up, while GetOrCreateSystem also runs its Initialize,
 * with isInitialized as the mark that this is done or under way.
 */
#include "client/platform/signin/LoginPlatformManager.h"

#include <map>

#include "client/platform/PlatformUtil.h"
#include "client/platform/signin/AppleSystemAndroid.h"
#include "client/platform/signin/FbSystems.h"
#include "client/platform/signin/FirebaseSystems.h"
#include "client/platform/signin/FirebaseWebLoginSystem.h"
#include "client/platform/signin/GoogleSystems.h"
#include "core/log/Logger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"

namespace game {

Task<PlatformLoginInfo> ILoginPlatformSystem::StartWithdrawal(TaskToken taskToken) {
    PlatformLoginInfo info = co_await StartLogin(taskToken);
    // Replaces the key that StartLogin has set, and does so after a failed sign-in too. A filled
    // guestKey therefore says nothing about success.
    info.guestKey = PlatformUtil::getWithdrawalGuestKey(info.accountType_authed);
    co_return info;
}

namespace {

using System = std::unique_ptr<ILoginPlatformSystem>;

// With a web view, Google and Facebook get their standalone systems, and Play Games has none.
System DoCreateSystemNormal(bool useWebview, AccountType platform) {
    switch (platform) {
        case AccountType::PGS:
            return useWebview ? nullptr : std::make_unique<PGSSystem>();
        case AccountType::Guest:
            return std::make_unique<GuestSystem>();
        case AccountType::Google:
            if (useWebview) return std::make_unique<GoogleSystemStandalone>();
            return std::make_unique<GPGSSystemAndroid>();
        case AccountType::Apple:
            return std::make_unique<AppleSystemAndroid>();
        case AccountType::Facebook:
            if (useWebview) return std::make_unique<FbSystemStandalone>();
            return std::make_unique<FbSystem>();
        default:
            return nullptr;
    }
}

// Without the cloud service only guests can sign in, with a key of this device.
System DoCreateSystemFirebase(bool useWebview, AccountType platform) {
    // Asked before the cloud service, so this way stays open on a device where that service is not
    // available.
    if (platform == AccountType::Huawei) return std::make_unique<HuaweiSystem>();
    if (!CloudAccounts::get().isAvailable()) {
        return platform == AccountType::Guest ? std::make_unique<GuestSystem>() : nullptr;
    }
    // Wraps the normal system of the same platform, together with the function that takes its
    // result to the cloud. It captures the parameters by reference, so it must not be kept beyond
    // this call.
    const auto through = [&](FirebaseLoginSystem::AuthenticateToFirebase authenticate) {
        return std::make_unique<FirebaseLoginSystem>(DoCreateSystemNormal(useWebview, platform),
                                                     authenticate);
    };
    switch (platform) {
        case AccountType::PGS:
            return std::make_unique<PGSSystem_Firebase>();
        case AccountType::Guest:
            return std::make_unique<GuestSystem_Firebase>();
        case AccountType::Google:
            return through(FirebaseLoginHelper::AuthenticateGoogle);
        case AccountType::Apple:
            return std::make_unique<AppleSystemAndroid_Firebase>();
        case AccountType::Facebook:
            return through(FirebaseLoginHelper::AuthenticateFacebook);
        default:
            return nullptr;
    }
}

// One class serves four account types here and learns from its argument which one it stands for.
// Play Games falls to the default and has no system.
System DoCreateSystemWebFirebase(AccountType platform) {
    switch (platform) {
        case AccountType::Guest:
        case AccountType::Google:
        case AccountType::Apple:
        case AccountType::Facebook:
            return std::make_unique<FirebaseWebLoginSystem>(platform);
        case AccountType::Huawei:
            return std::make_unique<HuaweiSystem>();
        default:
            return nullptr;
    }
}

// The order of the questions matters. With useFirebaseLogin and useWebviewLogin set but no web
// settings, Google passes the first two, leaves a warning and gets GoogleSystemStandalone wrapped
// in FirebaseLoginSystem, provided that the cloud service is available.
System create(AccountType platform) {
    const RegionSetting& edition = BuildSetting::currentSetting();
    if (!edition.useFirebaseLogin) return DoCreateSystemNormal(edition.useWebviewLogin, platform);
    if (edition.useWebviewLogin && edition.firebaseWebLoginSettings) {
        return DoCreateSystemWebFirebase(platform);
    }
    if (edition.useWebviewLogin) {
        Logger::Warning(
            format("{0} FirebaseWebLoginSettings is null. Using normal firebase system", edition.buildStage));
    }
    return DoCreateSystemFirebase(edition.useWebviewLogin, platform);
}

// Null for a way that there is not.
std::map<AccountType, System>& systems() {
    static std::map<AccountType, System> systems;
    return systems;
}

ILoginPlatformSystem* find(AccountType platform) {
    // try_emplace puts in a null entry when there is none. isNew tells that entry from a null that
    // create() gave earlier, so a way that does not exist is not looked for again.
    const auto [place, isNew] = systems().try_emplace(platform);
    if (isNew) place->second = create(platform);
    return place->second.get();
}

} // namespace

Task<Ref<ILoginPlatformSystem>> LoginPlatformManager::GetOrCreateSystem(AccountType platform) {
    const Ref<ILoginPlatformSystem> system = find(platform);
    // The mark is set before the first wait. A second caller who comes during Initialize therefore
    // gets the system at once and does not start it twice.
    if (!system || std::exchange(system->isInitialized, true)) co_return system;
    struct Preparing { // it may throw, and who waits for it may leave
        const Ref<ILoginPlatformSystem>& system;
        bool done = false;
        // Runs on every way out. After an exception, or when the waiting task is dropped, done is
        // still false, so the next request prepares the system again. The system is checked once
        // more because SetSystem may have removed it during the wait.
        ~Preparing() {
            if (system) system->isInitialized = done;
        }
    } preparing{system};
    // A false answer only clears the mark. The caller still gets the system and has to cope with
    // one that is not ready.
    preparing.done = co_await system->Initialize();
    co_return system;
}

bool LoginPlatformManager::HasSystem(AccountType platform) {
    const ILoginPlatformSystem* const system = find(platform);
    return system && system->isAvailable();
}

void LoginPlatformManager::SetSystem(AccountType platform, System system) {
    // Erasing the entry, rather than leaving a null in it, is what lets find() create the usual
    // system again after a call with null.
    systems().erase(platform);
    if (system) systems()[platform] = std::move(system);
}

} // namespace game
