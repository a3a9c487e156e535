#pragma once

#include "client/login/processes/PlatformProcess.h"

namespace game {

// Finds out which account the player, who wants to give one up, has signed in with.
class LogInProcess_CheckWithdrawal : public PlatformProcess<LoginStep::Withdrawal_CheckAccount> {
public:
    LogInProcess_CheckWithdrawal(PlatformLoginInfo account, uint64_t targetUserNid)
        : PlatformProcess(std::move(account)), targetUserNid_(targetUserNid) {}

protected:
    Routine doProcess(Ref<GameClient> client) override;

private:
    const uint64_t targetUserNid_; // that is to be given up
};

} // namespace game
