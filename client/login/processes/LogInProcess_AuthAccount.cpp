/*
 * Has the platform server confirm the account that the player signed in with, and records who he
 * is. doProcess copies the account into a record and sends what request builds; the reply then
 * completes the record, marks it with a withdrawal or is refused. The record becomes the result
 * through setResult, so a refused sign-in leaves none.
 */
#include "client/login/processes/LogInProcess_AuthAccount.h"

#include "client/login/panels/LoginMappingKeyDisplayPopUp.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/platform/services/NotificationSystem.h"
#include "core/time/TimeStringUtil.h"

namespace game {

// A new account takes over what was played here as a guest.
static std::string guestKeyFor(const PlatformLoginInfo& account) {
    // Needs the result of the account check: without it, or if it does not ask for the key, an
    // empty one is sent. A key that came with the account goes before the one of this device.
    const auto check = LoginModule::Instance->platformSvr_CheckAccount();
    if (!check || !check->useGuestKey) return "";
    return account.guestKey.empty() ? PlatformUtil::getGuestKey() : account.guestKey;
}

WebPlatform::Request LogInProcess_AuthAccount::request() const {
    auto request = accountRequest(WebPlatform::Request::Url_AccountCheck, account_);
    request.insertParam("authCode", account_.authCode)
        .insertParam("userNid", account_.pgsUserNid)
        .insertParam("signature", account_.signature)
        .insertParam("osType", static_cast<int32_t>(PlatformUtil::platform))
        .insertParam("deviceId", PlatformUtil::deviceId())
        .insertParam("pushToken", NotificationSystem::getPushToken())
        .insertParam("guestKey", guestKeyFor(account_));
    return request;
}

Routine LogInProcess_AuthAccount::doProcess(Ref<GameClient>) {
    const auto record = std::make_shared<LoginStep::PlatformSvr_AuthAccount>();
    record->accountType_start = account_.accountType_start;
    record->accountType_authed = account_.accountType_authed;
    record->accountId = account_.accountId;
    record->idToken = account_.idToken;
    // With no platform server set, the id is made locally and nothing is sent, so the record has
    // no one-time password or withdrawal time from a reply.
    if (WebPlatform::Request::platformServerAddr.empty()) {
        record->userNid = localUserNid(account_);
        co_return setResult(record);
    }
    const auto reply = co_await ask<PacketPlatformLogin>(request());
    if (!reply) co_return;
    record->userNid = reply->getUserNid();
    record->platformOtp = reply->userOtp;
    record->withdrawalApplyTime = reply->withdrawalApplyTime;
    // A code other than 0 is not always a failure. If the reply names a user under withdrawal, the
    // record is marked and still becomes the result; if that id is 0, the sign-in is refused.
    if (reply->resultCode == 0) {
        AdModuleMgr::eventLoginSeq_SelectedAccount();
        LoginMappingKeyDisplayPopUp::SetMapping(reply->mappingKey, reply->mappingDate);
    } else if (reply->getWithdrawalUserNid() == 0) {
        co_return refuse(*reply);
    } else {
        if (account_.accountType_authed == AccountType::Guest) PlatformUtil::clearGuestKey();
        noteWithdrawal(*record, *reply);
    }
    setResult(record);
}

void LogInProcess_AuthAccount::refuse(const PacketPlatformLogin& reply) {
    // Only an inspection carries the server's message and the remaining time, turned from seconds
    // into text; other refusals pass an empty message.
    if (!reply.isInspect()) return setError(LoginErrorType::PlatformAuthFailed, "");
    setError(LoginErrorType::Inspect, reply.message,
             TimeStringUtil::GetTimeString(reply.remainSec, TimeStringUtil::fmtStr.remain));
}

} // namespace game
