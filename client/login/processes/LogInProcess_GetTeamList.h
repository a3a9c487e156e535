#pragma once

#include "client/net/login/LoginProcessBase.h"

namespace game {

// Brings the game's clock in line with the server's, and then the list of the account's characters.
class LogInProcess_GetTeamList : public LoginProcessBase<LoginStep::TeamList> {
public:
    ConnectionType connectionType() const override { return ConnectionType::GameSvr; }

protected:
    Routine doProcess(Ref<GameClient> client) override;
};

} // namespace game
