#pragma once

#include "client/platform/PlatformUtil.h"
#include "client/platform/signin/ILoginPlatformSystem.h"
#include "client/platform/signin/LoginExceptions.h"

namespace game {

// Signs in without an account: this device and a key that it keeps stand for one.
class GuestSystem : public ILoginPlatformSystem {
public:
    Task<PlatformLoginInfo> StartLogin(TaskToken) override {
        const std::string key = PlatformUtil::getGuestKey();
        if (!PlatformUtil::keepsGuestKey()) // he would never get back to what he plays now
            throw LoginPlatformException(LoginErrorType::PlatformLoginFailed, "signin.notkept");
        co_return PlatformLoginInfo{.success = true,
                                    .accountType_start = AccountType::Guest,
                                    .accountType_authed = AccountType::Guest,
                                    .accountId = PlatformUtil::deviceId(),
                                    .guestKey = key};
    }
};

// Who signs in with a Huawei device does so as a guest.
using HuaweiSystem = GuestSystem;

} // namespace game
