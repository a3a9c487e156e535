#pragma once

#include "client/login/processes/PlatformProcess.h"

namespace game {

// Asks whether there is an account for the way in which the player signs in. For guests and Play Games nobody
// is asked.
class LogInProcess_CheckAccount : public PlatformProcess<LoginStep::PlatformSvr_CheckAccount> {
public:
    explicit LogInProcess_CheckAccount(PlatformLoginInfo account) : PlatformProcess(std::move(account)) {}

protected:
    Routine doProcess(Ref<GameClient> client) override;
};

} // namespace game
