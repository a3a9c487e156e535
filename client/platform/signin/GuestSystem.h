#pragma once

#include "client/platform/PlatformUtil.h"
#include "client/platform/signin/ILoginPlatformSystem.h"

namespace game {

// Signs in without an account: this device and a key that it keeps stand for one.
class GuestSystem : public ILoginPlatformSystem {
public:
    Task<PlatformLoginInfo> StartLogin(TaskToken) override {
        co_return PlatformLoginInfo{.success = true,
                                    .accountType_start = AccountType::Guest,
                                    .accountType_authed = AccountType::Guest,
                                    .accountId = PlatformUtil::deviceId(),
                                    .guestKey = PlatformUtil::getGuestKey()};
    }
};

// Who signs in with a Huawei device does so as a guest.
using HuaweiSystem = GuestSystem;

} // namespace game
