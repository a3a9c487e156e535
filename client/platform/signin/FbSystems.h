#pragma once

#include "client/platform/signin/ILoginPlatformSystem.h"
#include "client/platform/signin/SignInPage.h"
#include "engine/device/SignInKits.h"

namespace game {

// Signs in with a Facebook account by the phone's kit, which keeps the player signed in.
class FbSystem : public ILoginPlatformSystem {
public:
    bool isAvailable() const override { return FacebookKit::get().isAvailable(); }
    Task<bool> Initialize() override;
    Task<PlatformLoginInfo> StartLogin(TaskToken taskToken) override;
    Task<PlatformLoginInfo> StartBinding(TaskToken) override {
        co_return PlatformLoginInfo::Fail(LoginErrorType::Unknown);
    }
    Routine LogOut() override;

private:
    // What the kit's answer means.
    static LoginErrorType CheckResult(const std::optional<FacebookKit::Result>& result);
};

// The same on a desktop, on Facebook's page.
class FbSystemStandalone : public ILoginPlatformSystem {
public:
    bool isAvailable() const override;
    Task<PlatformLoginInfo> StartLogin(TaskToken taskToken) override;
};

} // namespace game
