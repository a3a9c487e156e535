/*
 * Declares a platform server step that ends in a PlatformSvr_AuthAccount record. Its OnLoginFail
 * replaces the base's choice between two failure keys, so a network failure that ask() catches is
 * reported through this version too.
 */
#pragma once

#include "client/login/processes/PlatformProcess.h"

namespace game {

// Lets the account in. A new one begins here.
class LogInProcess_AuthAccount : public PlatformProcess<LoginStep::PlatformSvr_AuthAccount> {
public:
    explicit LogInProcess_AuthAccount(PlatformLoginInfo account) : PlatformProcess(std::move(account)) {}

protected:
    Routine doProcess(Ref<GameClient> client) override;
    void OnLoginFail(LoginErrorType errType, const std::string& errmsg) override {
        setError(errType, "", errmsg);
    }

private:
    WebPlatform::Request request() const;
    void refuse(const PacketPlatformLogin& reply);
};

} // namespace game
