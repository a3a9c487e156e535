#pragma once

#include "client/login/processes/LoginProcessBase.h"

namespace game {

// Shows the account at the game server, with the number that the login server has given for it.
class LogInProcess_LogInToGameServer : public LoginProcessBase<LoginStep::GameServerAuth> {
public:
    ConnectionType connectionType() const override { return ConnectionType::GameSvr; }

protected:
    Routine doProcess(Ref<GameClient> client) override;
};

} // namespace game
