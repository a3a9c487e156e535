#pragma once

#include "client/login/processes/PlatformProcess.h"

namespace game {

// Asks which game accounts belong to the player's Play Games account.
class LogInProcess_PGSList : public PlatformProcess<LoginStep::PlatformSvr_PGSList> {
public:
    explicit LogInProcess_PGSList(PlatformLoginInfo account) : PlatformProcess(std::move(account)) {}

protected:
    Routine doProcess(Ref<GameClient> client) override;
};

} // namespace game
