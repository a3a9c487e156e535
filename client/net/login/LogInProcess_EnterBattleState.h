#pragma once

#include "client/net/login/LoginProcessBase.h"

namespace game {

// Asks for the battle into which the server has put the character, once both clocks agree. What the server
// tells right after its answer belongs to that battle already: it has to be built in onCompleted.
class LogInProcess_EnterBattleState : public LoginProcessBase<LoginStep::BattleStateInfo> {
public:
    // However long the line is silent as the clock is set: it goes on, or is lost, and the player comes back
    // by himself. Else five lost answers end the step.
    bool outlastsSilence = false;

    ConnectionType connectionType() const override { return ConnectionType::GameSvr; }

protected:
    Routine doProcess(Ref<GameClient> client) override;

private:
    Task<bool> setClock(Ref<GameClient> client) const;
};

} // namespace game
