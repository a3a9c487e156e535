#pragma once

#include "client/login/processes/PlatformProcess.h"

namespace game {

// Gives up the account that pgsUserNid names, or takes it back.
class LogInProcess_AuthWithdrawal : public PlatformProcess<LoginStep::Withdrawal> {
public:
    LogInProcess_AuthWithdrawal(PlatformLoginInfo account, WithdrawalMode mode)
        : PlatformProcess(std::move(account)), withdrawalflag_(mode == WithdrawalMode::Withdrawal) {}

protected:
    Routine doProcess(Ref<GameClient> client) override;

private:
    const bool withdrawalflag_;
};

} // namespace game
