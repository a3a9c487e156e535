#include "client/platform/signin/LoginPlatformManager.h"

#include <map>

#include "client/platform/PlatformUtil.h"
#include "client/platform/signin/GuestSystem.h"
#include "client/platform/signin/PGSSystem.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"

namespace game {

Task<PlatformLoginInfo> ILoginPlatformSystem::StartWithdrawal(TaskToken taskToken) {
    PlatformLoginInfo info = co_await StartLogin(taskToken);
    if (info.accountType_authed != AccountType::Guest) info.guestKey = "0";
    co_return info;
}

namespace {

using System = std::unique_ptr<ILoginPlatformSystem>;

System create(AccountType platform) {
    switch (platform) {
        case AccountType::Guest:
            return std::make_unique<GuestSystem>();
        case AccountType::PGS: {
            const RegionSetting& edition = BuildSetting::currentSetting();
            if (edition.useWebviewLogin || edition.useFirebaseLogin) return nullptr;
            return std::make_unique<PGSSystem>();
        }
        default:
            return nullptr;
    }
}

// Null for a way that there is not.
std::map<AccountType, System>& systems() {
    static std::map<AccountType, System> systems;
    return systems;
}

ILoginPlatformSystem* find(AccountType platform) {
    const auto [place, isNew] = systems().try_emplace(platform);
    if (isNew) place->second = create(platform);
    return place->second.get();
}

} // namespace

Task<Ref<ILoginPlatformSystem>> LoginPlatformManager::GetOrCreateSystem(AccountType platform) {
    const Ref<ILoginPlatformSystem> system = find(platform);
    if (!system || std::exchange(system->isInitialized, true)) co_return system;
    struct Preparing { // it may throw, and who waits for it may leave
        const Ref<ILoginPlatformSystem>& system;
        bool done = false;
        ~Preparing() {
            if (system) system->isInitialized = done;
        }
    } preparing{system};
    preparing.done = co_await system->Initialize();
    co_return system;
}

bool LoginPlatformManager::HasSystem(AccountType platform) {
    return find(platform);
}

void LoginPlatformManager::SetSystem(AccountType platform, System system) {
    systems().erase(platform);
    if (system) systems()[platform] = std::move(system);
}

} // namespace game
