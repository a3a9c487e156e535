/*
 * Runs timed tries for a reward and, when a receipt comes in, posts it to the platform server.
 * startCheckPreOrderReward arms the timer, onFrame counts a try whenever one is due, and
 * GetReceiptCallback passes a receipt on without looking at timer or tries. Both ways depend on
 * the saved flag AlreadyRewardIOSPreOrder, which the server's reply sets and which stops them
 * both.
 */
#include "client/store/payment/PreOrderChecker.h"

#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/net/login/LoginStep.h"
#include "client/net/session/Session.h"
#include "client/net/stores/MailStock.h"
#include "client/net/web/PurchasePackets.h"
#include "client/net/web/WebPlatformClient.h"
#include "client/store/payment/IAPSystemBase.h"
#include "core/time/TimeUtil.h"

namespace game {

static const PreOrderSetting& setting() {
    return VersionCheckModule::serverstatus().PreOrderSetting;
}

bool PreOrderChecker::IsAblePreOrderCheck() {
    return setting().MaxTryCount > 0;
}

// With a MaxTryCount of 3, the third try raises tryCount to 3, and 3 >= 3 ends it.
bool PreOrderChecker::isCheckEnded() const {
    return !IsAblePreOrderCheck() || tryCount >= setting().MaxTryCount ||
           ClientSaveData::AlreadyRewardIOSPreOrder.get();
}

void PreOrderChecker::startCheckPreOrderReward() {
    // Instance is tested first because isCheckEnded reads that module's server status. A repeated
    // call changes nothing, so it can't bring a waiting try forward.
    if (!VersionCheckModule::Instance || isCheckEnded() || ableCheckProcess) return;
    ableCheckProcess = true;
    nextCheckAbleTime = TimeUtil::GetCurrentUSec();
}

bool PreOrderChecker::isCheckAble() const {
    return ableCheckProcess && !isCheckEnded() && TimeUtil::GetCurrentUSec() >= nextCheckAbleTime;
}

void PreOrderChecker::onFrame() {
    if (VersionCheckModule::Instance && isCheckAble()) processPreorderCheck();
}

// A build for Apple's store would ask for the receipt here.
void PreOrderChecker::processPreorderCheck() {
    ++tryCount;
    nextCheckAbleTime = TimeUtil::GetCurrentUSec() + static_cast<uint32_t>(setting().TryPriodSec);
}

void PreOrderChecker::GetReceiptCallback(const std::string& receipt) {
    if (!receipt.empty()) ProcessPreOrderReward(receipt);
}

void PreOrderChecker::ProcessPreOrderReward(const std::string& receipt) {
    if (ClientSaveData::AlreadyRewardIOSPreOrder.get() || !WebPlatformClient::Instance) return;
    using WebPlatform::Request;
    Request request = Request::BuildPlatformServerRequest(Request::Url_IosPreorderCheck);
    request.insertParam("server_nid", LoginStep::User::selectedGameServerIdx())
        .insertParam("marketType", static_cast<int32_t>(IAPSystemBase::marketType))
        .insertParam("packageName", IAPSystemBase::PackageName())
        .insertParam("receipt", receipt)
        .insertParam("user_nid", Session::userNid())
        .insertParam("char_nid", Session::teamId());
    using Reply = PacketIOSPreOrderGift;
    WebPlatformClient::Instance->PostForm<Reply>(request, [](const Reply* reply) {
        // No reply counts as a failure and leaves the flag unset, so a later receipt can still be
        // sent. AlreadyUsed sets the flag as well, but without new mail to look for.
        const int32_t result = reply ? reply->resultCode : Reply::Result_Fail;
        if (result != Reply::Result_SUCC && result != Reply::Result_AlreadyUsed) return;
        ClientSaveData::AlreadyRewardIOSPreOrder.set(true);
        if (result == Reply::Result_SUCC) MailStock::refreshMailStatus();
    });
}

} // namespace game
