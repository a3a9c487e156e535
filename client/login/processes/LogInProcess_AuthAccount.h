#pragma once

#include "client/login/processes/PlatformProcess.h"

namespace game {

// Lets the account in. A new one begins here.
class LogInProcess_AuthAccount : public PlatformProcess<LoginStep::PlatformSvr_AuthAccount> {
public:
    explicit LogInProcess_AuthAccount(PlatformLoginInfo account) : PlatformProcess(std::move(account)) {}

protected:
    Routine doProcess(Ref<GameClient> client) override;
    void OnNetworkFail(const std::string& error) override {
        setError(LoginErrorType::NetworkFailed, "", error);
    }

private:
    WebPlatform::Request request() const;
    void refuse(const PacketPlatformLogin& reply);
};

} // namespace game
