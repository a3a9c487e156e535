#pragma once

#include "client/net/login/LoginProcessBase.h"

namespace game {

// Asks for the battle into which the server has put the character, once both clocks agree. What the server
// tells right after its answer belongs to that battle already: it has to be built in onCompleted.
class LogInProcess_EnterBattleState : public LoginProcessBase<LoginStep::BattleStateInfo> {
public:
    ConnectionType connectionType() const override { return ConnectionType::GameSvr; }

protected:
    Routine doProcess(Ref<GameClient> client) override;
};

} // namespace game
