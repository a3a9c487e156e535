/*
 * Holds what the platform steps share: the common request parameters, the package name for an
 * account type, a userNid computed without a server, and the record for taking an account back.
 * The steps add their own parameters to the request that accountRequest returns.
 */
#include "client/login/processes/PlatformProcess.h"

#include "client/store/payment/IAPSystemBase.h"
#include "core/ids/Uid.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"

namespace game {

WebPlatform::Request accountRequest(std::string_view url, const PlatformLoginInfo& account) {
    auto request = IAPSystemBase::platformRequest(url);
    request.insertParam("realAccount", static_cast<int32_t>(account.accountType_start))
        .insertParam("accountType", static_cast<int32_t>(account.accountType_authed))
        .insertParam("packageName", packageNameOf(account))
        .insertParam("accountId", account.accountId)
        .insertParam("idToken", account.idToken);
    return request;
}

const std::string& packageNameOf(const PlatformLoginInfo& account) {
    return BuildSetting::currentSetting().getPackageNameForLoginType(account.accountType_authed);
}

uint64_t localUserNid(const PlatformLoginInfo& account) {
    // All guests of a device have its id, and each a key.
    const bool isGuest = account.accountType_authed == AccountType::Guest;
    // With accountId "dev1" and guestKey "k7" the hashed text is "dev1k7", so two guests of one
    // device differ by their keys.
    const std::string who = isGuest ? account.accountId + account.guestKey : account.accountId;
    // A negative hash wraps to the top of the range: -1 becomes 18446744073709551615. The hash has
    // to be deterministic, as the same account must get the same number at each login.
    return static_cast<uint64_t>(int64_t{Uid::GetDeterministicHashCode(who)});
}

std::shared_ptr<const WithdrawalInfo> takingBack(const PlatformLoginInfo& account, uint64_t userNid) {
    // The values are given by position, so their order must follow the fields of WithdrawalInfo.
    return std::make_shared<WithdrawalInfo>(WithdrawalInfo{
        WithdrawalMode::Cancel, account.accountType_start, account.accountType_authed, packageNameOf(account),
        account.accountId, account.idToken, account.authCode, account.guestKey, userNid});
}

} // namespace game
