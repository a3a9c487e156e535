#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "client/app/modules/ModuleBase.h"
#include "core/generic/Enum.h"
#include "core/settings/AccountType.h"

namespace game {

// The player gives up the account, or takes that back.
GAME_ENUM(WithdrawalMode, Withdrawal, Cancel)

// A withdrawal that waits for the player to sign in once more, with the account that it is about. Nobody
// changes it once it is made.
struct WithdrawalInfo {
    WithdrawalMode mode = WithdrawalMode::Withdrawal;
    AccountType accountType_start = AccountType::None;  // by which the player began to sign in
    AccountType accountType_authed = AccountType::None; // that was accepted
    std::string packageName;
    std::string accountId;
    std::string idToken;
    std::string authCode;
    std::string guestKey;
    uint64_t userNid = 0;
};

// Keeps the withdrawal for which the player has asked until the sign-in that carries it out.
class WithdrawalManager : public ModuleBase<WithdrawalManager> {
public:
    static constexpr int32_t MaxWithdrawalPeriodSec = 86400; // from one request to the next

    // Null for none.
    const std::shared_ptr<const WithdrawalInfo>& getWithdrawalInfo() const { return withdrawalInfo_; }
    void setWithdrawalInfo(std::shared_ptr<const WithdrawalInfo> info) { withdrawalInfo_ = std::move(info); }
    void cancelWithdrawalAccount() { withdrawalInfo_ = nullptr; }
    bool isWithdrawalMode() const { return withdrawalInfo_ != nullptr; }
    bool isWithdrawalUser(uint64_t checkNid) const {
        return withdrawalInfo_ && withdrawalInfo_->userNid == checkNid;
    }

    // When the account's last one was asked for, as the platform server says: seconds since 1970, 0 for
    // never.
    int32_t getWithdrawalApplyTime() const { return withdrawalApplyTime_; }
    void setWithdrawalApplyTime(int32_t checktime) { withdrawalApplyTime_ = checktime; }

    Routine DoInit(TaskToken) override {
        cancelWithdrawalAccount();
        co_return;
    }
    void DoRelease() override {}

private:
    std::shared_ptr<const WithdrawalInfo> withdrawalInfo_;
    int32_t withdrawalApplyTime_ = 0;
};

} // namespace game
