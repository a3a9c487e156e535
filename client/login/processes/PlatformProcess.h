#pragma once

#include "client/net/login/LoginProcessBase.h"
#include "client/net/login/WithdrawalManager.h"
#include "client/net/web/WebPlatformClient.h"
#include "client/platform/signin/PlatformLoginInfo.h"

namespace game {

// What the platform server has to know of an account, as the first parameters of a request.
WebPlatform::Request accountRequest(std::string_view url, const PlatformLoginInfo& account);
const std::string& packageNameOf(const PlatformLoginInfo& account);
// The number of an account where no platform server gives one.
uint64_t localUserNid(const PlatformLoginInfo& account);
// Takes back an account that has been given up.
std::shared_ptr<const WithdrawalInfo> takingBack(const PlatformLoginInfo& account, uint64_t userNid);

// A step at the platform server, for an account that its own platform has let in.
template <class T>
class PlatformProcess : public LoginProcessBase<T> {
public:
    ConnectionType connectionType() const override { return ConnectionType::None; }

protected:
    explicit PlatformProcess(PlatformLoginInfo account) : account_(std::move(account)) {}

    // Null when the server cannot be reached: then the last operation has been told why. An answer that
    // cannot be read throws.
    template <class Reply>
    Task<std::unique_ptr<Reply>> ask(WebPlatform::Request request) {
        std::unique_ptr<Reply> reply;
        try {
            reply = co_await WebPlatformClient::PostFormAsync<Reply>(request);
        } catch (const OperationCanceledException&) {
            throw;
        } catch (const std::exception& e) {
            OnLoginFail(LoginErrorType::NetworkFailed, e.what());
            co_return nullptr;
        }
        if (!reply || reply->resultCode == noResultCode)
            throw FormatException("The platform server's answer cannot be read");
        co_return reply;
    }
    // The platform server cannot be reached, or refuses.
    virtual void OnLoginFail(LoginErrorType errType, const std::string& errmsg) {
        const bool isWithdrawal = errType == LoginErrorType::WithdrawalResultCode;
        this->setError(errType, isWithdrawal ? "withdrawal.failed" : "platformserver.failed", errmsg);
    }

    void noteWithdrawal(T& record, const PacketAccount& reply) const {
        record.withdrawalApplyTime = reply.withdrawalApplyTime;
        record.withdrawalUserNid = reply.getWithdrawalUserNid();
        if (record.withdrawalUserNid != 0) {
            record.withdrawalInfo = takingBack(account_, record.withdrawalUserNid);
        }
    }

    const PlatformLoginInfo account_;
};

} // namespace game
