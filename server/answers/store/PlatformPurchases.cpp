// What players buy for real money. The platform server hears that they have paid.
#include "server/subjects/store/PlatformPurchases.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "core/settings/Platform.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "engine/loop/FrameLoop.h"
#include "messages/store/BuyItem.h"
#include "messages/store/PlatformPurchases.h"
#include "records/cash/InappPurchaseMgr.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/ServerIndex.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/store/Offers.h"
#include "server/subjects/store/Purchases.h"
#include "state/purse/MoneyLimit.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/StoreRewardInfoCreator.h"

namespace game {
namespace {

using namespace NetMsg;
using Result = BuyItemResultType;

constexpr auto numberOf(ePurchaseProgress progress) {
    return static_cast<int32_t>(progress);
}

PurchaseInfoSchema& needPurchase(const Player& player, const Text& payload) {
    require(player.isPlaying, "signin.expired");
    PurchaseInfoSchema* const purchase = platformPurchases.of(player).find(payload.get());
    require(purchase != nullptr, "purchase.notfound");
    return *purchase;
}

// Gives up an unpaid purchase of the same entry, since the player begins it anew. A receipt for it still
// counts if it comes later.
void giveUpUnpaid(const Player& player, std::string_view storeId, std::string_view voidedPayload) {
    for (const auto& each : platformPurchases.of(player).list()) {
        const bool isSame = each->storeId.get() == storeId && each->voidedPayload.get() == voidedPayload;
        if (!isSame || each->GetState() != PurchaseState::WaitingForReceipt) continue;
        platformPurchases.of(player).find(each->payload.get())->progress =
            numberOf(ePurchaseProgress::Canceled);
    }
}

struct LastSave {
    uint64_t frame = 0;
};
const SharedState<LastSave> lastSave("lastpurchasesave");

// Saves at once, because the player pays next and the purchase must not be lost. As everybody waits for the
// disk, this is done once in a frame. Later purchases of the frame are saved before their replies.
void save(const Player& player) {
    Accounts& accounts = player.server.accounts;
    const uint64_t now = FrameLoop::frame();
    player.account->hasChanged = true;
    const bool isFirst = std::exchange(lastSave.of(player).frame, now) != now;
    isFirst ? accounts.saveChanges() : accounts.saveBeforeReplies();
    require(accounts.canSave(), "server.cannotsave");
}

template <class Reply>
void begin(Player& player, PurchaseInfoSchema purchase, Reply& reply) {
    purchase.gameServerIdx = serverIdx;
    purchase.userNid = player.account->id;
    // Each is kept for a month, and everybody waits for the disk. Newcomers cost nothing.
    const int32_t most = hasPlayed(*player.account) ? 100 : 10;
    const PurchaseInfoSchema* const begun =
        endTrial(player) ? platformPurchases.of(player).begin(std::move(purchase), most) : nullptr;
    if (!begun) {
        reply.result = Result::Wait;
        return;
    }
    reply.purchase = std::make_shared<PurchaseInfoSchema>(*begun);
    save(player);
}

// The kind of crystals that the purchase brings: each of these stores has its own. Those from anywhere else
// count as free ones.
Platform purseOf(const PurchaseInfoSchema& purchase) {
    using enum Platform;
    constexpr Platform markets[] = {Android, iOS, OneStore, GalaxyStore, Huawei, Exe};
    const Platform paid{purchase.marketType};
    return std::ranges::count(markets, paid) > 0 ? paid : Free;
}

bool mayBuy(const Player& player, const StoreData& offer) {
    InappPurchaseMgr underWay;
    const auto list = platformPurchases.of(player).list();
    underWay.init({list.begin(), list.end()});
    return StoreTable::CheckRestrict(offer, *player.team, purchases.of(player), underWay, true,
                                     TimeUtil::GetCurrentUSec());
}

// Whether the player may still spend so much real money, counted as his client counts it.
bool isWithinLimit(const Player& player, const StoreData& offer, int32_t platform) {
    platformPurchases.of(player).countSpent(*player.team);
    const int32_t price = PlatformPurchases::priceOf(offer, platform);
    return MoneyLimit::check(player.team->jpTradeInfo, price) == MoneyLimit::Answer::Allowed;
}

void buyItemQuery(Player& player, const BuyItemQuery& request, BuyItemQuery::Result& reply) {
    const StoreData* const offer = Data::StoreTable()->Get(request.storeId.get());
    const bool isForMoney = offer && offer->priceInfo.paymentType == RewardType::Cash;
    require(isForMoney && Offers::isOpen(player, *offer), "store.nooffer");
    if (offer->category == StoreCategory::ContentOpen) // he would pay, and wait for its next run
        LiveEvents::open(player, *offer);
    giveUpUnpaid(player, offer->id, {});
    if (!mayBuy(player, *offer) || !Offers::isItsTurn(player, *offer) ||
        !isWithinLimit(player, *offer, request.platform)) {
        reply.result = Result::Restricted;
        return;
    }
    PurchaseInfoSchema purchase;
    purchase.storeId = offer->id;
    purchase.marketType = request.platform;
    purchase.teamId = player.team->Id();
    purchase.deviceId = request.deviceId;
    begin(player, std::move(purchase), reply);
}

// The client has heard from the platform server that it is paid.
void buyItemReadyForConfirm(Player& player, const BuyItemReadyForConfirm& request,
                            BuyItemReadyForConfirm::Result&) {
    const PurchaseState state = needPurchase(player, request.payload).GetState();
    require(state == PurchaseState::ReadyForConfirm || state == PurchaseState::Confirmed, "purchase.notpaid");
}

void buyItemCancel(Player& player, const BuyItemCancel& request, BuyItemCancel::Result&) {
    PurchaseInfoSchema& purchase = needPurchase(player, request.payload);
    require(purchase.GetState() == PurchaseState::WaitingForReceipt || purchase.IsCanceled(),
            "purchase.paid");
    purchase.progress = numberOf(ePurchaseProgress::Canceled);
}

void complete(PurchaseInfoSchema& purchase) {
    purchase.progress = numberOf(ePurchaseProgress::Confirmed);
    purchase.completeTime = TimeUtil::GetCurrentUSec();
}

Result roomFor(const TeamInfo& team, const RewardInfo* reward) {
    switch (team.checkApplyReward(reward, false)) {
        case ApplyRewardResult::Success:
            return Result::Ok;
        case ApplyRewardResult::AlreadyHasContents:
            return Result::AlreadyHasContents;
        case ApplyRewardResult::MaxWarehouseSize:
            return Result::MaxWarehouseSize;
        default:
            return Result::MaxInventorySize;
    }
}

// The character that has bought it gets the goods, once.
void buyItemConfirm(Player& player, const BuyItemConfirm& request, BuyItem::Result& reply) {
    TeamInfo& team = *player.team;
    LiveEvents::refresh(player); // on a new day: or a pass that he has paid opens the last one, too
    PurchaseInfoSchema& purchase = needPurchase(player, request.payload);
    require(purchase.GetState() != PurchaseState::Confirmed, "purchase.received");
    require(purchase.GetState() == PurchaseState::ReadyForConfirm, "purchase.notpaid");
    require(purchase.teamId == team.Id() && purchase.voidedPayload.empty(), "purchase.notfound");
    const StoreData* const offer = Data::StoreTable()->Get(purchase.storeId.get());
    if (!offer) // nobody sees it on his screen, and he has paid
        Logger::Error(format("{0} has paid for {1}, and waits until StoreTable has it again", team.Name(),
                             purchase.storeId),
                      player.connection.sessionIdx());
    require(offer != nullptr, "store.nooffer");
    reply.storeId = purchase.storeId;
    reply.amount = 1;
    reply.boughtTime = TimeUtil::GetCurrentUSec();
    auto reward = offer->category == StoreCategory::ContentOpen
                      ? LiveEvents::open(player, *offer) // while it does not run, the purchase waits
                      : StoreRewardInfoCreator::Create(team, *offer, 1, purseOf(purchase));
    reply.result = roomFor(team, reward.get());
    if (reply.result != Result::Ok) return;
    complete(purchase);
    Offers::addMileage(*reward, *offer, 1, 0);
    reply.reward = std::move(reward);
    StoreTable::UpdateRestrict(*offer, 1, reply.boughtTime, team, purchases.of(player), {}, {});
    player.reward(reply.reward.get());
    Logger::Info(format("{0} has got {1} for real money", team.Name(), offer->id),
                 player.connection.sessionIdx());
    Deed{AchievementTaskType::PurchaseFirst}.tell(player);
    Deed{AchievementTaskType::PurchaseRealMoney, {}, offer->priceInfo.price}.tell(player);
}

// --- What the platform has taken back is bought again ---

void rebuyItemQuery(Player& player, const RebuyItemQuery& request, RebuyItemQuery::Result& reply) {
    const PurchaseInfoSchema voided = needPurchase(player, request.payload);
    if (!voided.IsRepurchasable() || voided.storeId != request.storeId) {
        reply.result = Result::InvalidRepurchasePayload;
        return;
    }
    giveUpUnpaid(player, voided.storeId.get(), voided.payload.get());
    PurchaseInfoSchema purchase;
    purchase.storeId = voided.storeId;
    purchase.marketType = request.platform;
    purchase.teamId = voided.teamId;
    purchase.deviceId = request.deviceId;
    purchase.voidedPayload = voided.payload;
    begin(player, std::move(purchase), reply);
}

// Ends the repeated purchase of something that the player has already.
void rebuyItemConfirm(Player& player, const RebuyItemConfirm& request, RebuyItemConfirm::Result& reply) {
    PurchaseInfoSchema& purchase = needPurchase(player, request.payload);
    PurchaseInfoSchema* const voided = platformPurchases.of(player).find(purchase.voidedPayload.get());
    const bool isPaid = purchase.GetState() == PurchaseState::ReadyForConfirm;
    if (!isPaid || !voided || !voided->IsRepurchasable()) {
        reply.result = Result::InvalidRepurchasePayload;
        return;
    }
    complete(purchase);
    voided->voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_REPURCHASE);
}

void jpTradeAgeConfirm(Player& player, const JpTradeAgeConfirm& request, JpTradeAgeConfirm::Result& reply) {
    const bool isAge = request.ageType >= static_cast<int32_t>(OpenJPPurchaseInfoAgeType::Age15Under) &&
                       request.ageType <= static_cast<int32_t>(OpenJPPurchaseInfoAgeType::Age20Over);
    require(isAge, "purchase.noage");
    reply.confirmAgeType = request.ageType;
    for (const auto& team : player.account->teams)
        team->jpTradeInfo.edit().selectAgeType = request.ageType; // it is one person's
}

const Answers newPurchases(ContentLockType::Store, buyItemQuery);
const Answers payments(buyItemReadyForConfirm, buyItemCancel, buyItemConfirm, rebuyItemQuery,
                       rebuyItemConfirm, jpTradeAgeConfirm);

} // namespace
} // namespace game
