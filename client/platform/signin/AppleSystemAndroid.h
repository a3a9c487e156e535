#pragma once

#include "client/platform/signin/ILoginPlatformSystem.h"
#include "client/platform/signin/SignInPage.h"

namespace game {

// Signs in with an Apple account, on a device that Apple has no kit for.
class AppleSystemAndroid : public ILoginPlatformSystem {
public:
    bool isAvailable() const override { return SignInPage::isAvailable(); }
    Task<PlatformLoginInfo> StartLogin(TaskToken taskToken) override;
    Task<PlatformLoginInfo> StartBinding(TaskToken) override {
        co_return PlatformLoginInfo::Fail(LoginErrorType::Unknown);
    }
};

} // namespace game
