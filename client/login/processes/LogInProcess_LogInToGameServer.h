#pragma once

#include "client/net/login/LoginProcessBase.h"
#include "records/cash/InappPurchaseMgr.h"

namespace game {

// Shows the account at the game server, with the number that the login server has given for it.
class LogInProcess_LogInToGameServer : public LoginProcessBase<LoginStep::GameServerAuth> {
public:
    ConnectionType connectionType() const override { return ConnectionType::GameSvr; }
    void OnMsg(const NetMsgResult& message) override;

protected:
    Routine doProcess(Ref<GameClient> client) override;

private:
    InappPurchaseMgr::Purchases purchases_; // of the account, as they come
};

} // namespace game
