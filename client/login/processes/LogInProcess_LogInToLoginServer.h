#pragma once

#include "client/net/login/LoginProcessBase.h"

namespace game {

// Shows the account at the login server, which tells where it may play.
class LogInProcess_LogInToLoginServer : public LoginProcessBase<LoginStep::User> {
public:
    explicit LogInProcess_LogInToLoginServer(const LoginStep::PlatformSvr_AuthAccount& account);

    ConnectionType connectionType() const override { return ConnectionType::LoginSvr; }

protected:
    Routine doProcess(Ref<GameClient> client) override;

private:
    void onAnswer(const NetMsg::Auth::Result& reply);

    const AccountType accountType_;
    const uint64_t userNid_;
    const int64_t platformOtp_;
};

} // namespace game
