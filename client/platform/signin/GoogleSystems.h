#pragma once

#include "client/platform/signin/ILoginPlatformSystem.h"
#include "client/platform/signin/SignInPage.h"
#include "engine/device/SignInKits.h"

namespace game {

// Signs in with a Google account by the phone's kit, after the first time without a question.
class GPGSSystemAndroid : public ILoginPlatformSystem {
public:
    bool isAvailable() const override { return GoogleKit::get().isAvailable(); }
    Task<bool> Initialize() override;
    Task<PlatformLoginInfo> StartLogin(TaskToken taskToken) override;
    Task<PlatformLoginInfo> StartBinding(TaskToken) override {
        co_return PlatformLoginInfo::Fail(LoginErrorType::Unknown);
    }
    Routine LogOut() override;
};

// The same on a desktop, on Google's page. The platform server learns the player's id by the token.
class GoogleSystemStandalone : public ILoginPlatformSystem {
public:
    bool isAvailable() const override { return SignInPage::isAvailable(); }
    Task<PlatformLoginInfo> StartLogin(TaskToken taskToken) override;
};

} // namespace game
