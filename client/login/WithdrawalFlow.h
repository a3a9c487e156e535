#pragma once

#include "client/login/AccountFlow.h"
#include "client/net/login/WithdrawalManager.h"

namespace game {

// Gives up an account, or takes it back. The player has to sign in with it once more.
class WithdrawalFlow : public AccountFlow {
public:
    WithdrawalFlow(LoginModule& loginModule, std::shared_ptr<const WithdrawalInfo> withdrawalInfo)
        : AccountFlow(loginModule), withdrawalInfo_(std::move(withdrawalInfo)) {}

    Task<bool> StartWithdrawal() { return start(); }

private:
    Routine work() override;

    const std::shared_ptr<const WithdrawalInfo> withdrawalInfo_;
};

} // namespace game
