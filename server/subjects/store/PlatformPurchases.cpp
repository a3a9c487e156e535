/*
 * Follows purchases on a platform from the payload that `begin` gives out to the order that `pay`
 * records for it. An empty orderId means unpaid, and that alone decides whether a purchase
 * expires, counts towards the limit or can still be paid. The other methods read the same list, to
 * hold up players with voided purchases and to add up what was spent in a month.
 */
#include "server/subjects/store/PlatformPurchases.h"

#include <algorithm>

#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "data/store/StoreTable_Market.h"
#include "engine/device/Device.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/operators/ClosedContents.h"
#include "state/TeamInfo.h"
#include "state/purse/MoneyLimit.h"

namespace game {

namespace {

// A receipt may come late, but not later than that.
constexpr uint32_t secondsToPay = 30 * 24 * 3600;

} // namespace

void PlatformPurchase::sync(ISynchronizer& s) {
    info.sync(s);
    s.sync("orderId", orderId);
}

PlatformPurchase* PlatformPurchases::entry(std::string_view payload) const {
    const auto found =
        std::ranges::find_if(all_, [&](const auto& each) { return each->info.payload.get() == payload; });
    return found == all_.end() ? nullptr : found->get();
}

PurchaseInfoSchema* PlatformPurchases::find(std::string_view payload) const {
    PlatformPurchase* const found = entry(payload);
    return found ? &found->info : nullptr;
}

// The payload begins with the user's id, as `begin` writes it: "42-abc" belongs to 42. Without a
// dash the whole text is read as the number. Whether there is such a purchase, only `find` tells.
uint64_t PlatformPurchases::ownerOf(std::string_view payload) {
    uint64_t userNid = 0;
    tryParse(payload.substr(0, payload.find('-')), userNid);
    return userNid;
}

PurchaseInfoSchema* PlatformPurchases::begin(PurchaseInfoSchema purchase, int32_t mostUnpaid) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    auto& all = all_.edit();
    // Expired ones go first, so that they do not count towards the limit below. Paid ones stay,
    // however old.
    std::erase_if(all, [=](const auto& each) {
        return each->orderId.empty() && each->info.createTime + secondsToPay < now;
    });
    // With a limit of 3, a fourth purchase is refused while three are unpaid.
    if (std::ranges::count_if(all, [](const auto& each) { return each->orderId.empty(); }) >= mostUnpaid) {
        return nullptr;
    }
    purchase.payload = format("{0}-{1}", purchase.userNid, Device::newSecret());
    purchase.createTime = now;
    all.push_back(std::make_shared<PlatformPurchase>());
    all.back()->info = std::move(purchase);
    // Stays valid while the list grows, as the list holds pointers, but only until the purchase is
    // erased.
    return &all.back()->info;
}

bool PlatformPurchases::pay(std::string_view payload, std::string_view orderId) {
    PlatformPurchase* const purchase = entry(payload);
    if (!purchase || orderId.empty()) return false;
    // A receipt may come twice: the same order is confirmed again without any change, another one
    // for a paid purchase is refused.
    if (!purchase->orderId.empty()) return purchase->orderId.get() == orderId;
    purchase->orderId = std::string(orderId);
    purchase->info.progress = static_cast<int32_t>(ePurchaseProgress::ReadyForConfirm);
    purchase->info.purchaseTime = TimeUtil::GetCurrentUSec();
    return true;
}

List<std::shared_ptr<PurchaseInfoSchema>> PlatformPurchases::list() const {
    List<std::shared_ptr<PurchaseInfoSchema>> infos;
    for (const auto& each : all_) infos.edit().push_back(std::make_shared<PurchaseInfoSchema>(each->info));
    return infos;
}

void PlatformPurchases::needPaid(const Player& player) {
    const bool isAnyVoided = std::ranges::any_of(
        platformPurchases.of(player).all_, [](const auto& each) { return each->info.IsRepurchasable(); });
    // With this lock closed, players who have a voided purchase get through as well.
    require(!isAnyVoided || ClosedContents::isClosed(player, ContentLockType::DisableRefundLock),
            "has_voided_purchase");
}

int32_t PlatformPurchases::priceOf(const StoreData& offer, int32_t platform) {
    int32_t price = MoneyLimit::priceOf(offer, Platform{platform}, {});
    const StoreMarketDataUnit* const unit = Data::LoadedTable<StoreTable_Market>().findById(offer.id);
    // Without a price for this platform, the highest of all stores counts: 1200 and 1500 give
    // 1500.
    if (price != 0 || !unit) return price;
    for (const auto& [store, row] : unit->storeDatasByMarketType) price = std::max(price, row->price);
    return price;
}

void PlatformPurchases::countSpent(TeamInfo& team) const {
    if (team.jpTradeInfo.absent()) return; // nobody has told his age yet
    JpTradeInfoSchema& spent = team.jpTradeInfo.edit();
    // Added up anew from the whole list, so that repeated calls count nothing twice.
    spent.accumulatedCash = 0;
    spent.prevUpdateTime = TimeUtil::GetCurrentUSec();
    for (const auto& each : all_) {
        const PurchaseInfoSchema& info = each->info;
        const StoreData* const offer = Data::StoreTable()->Get(info.storeId.get());
        // The month is that of the payment: what was begun in one month and paid in the next
        // counts for the next. Offers that the store table no longer has are left out.
        if (offer && TimeUtil::calcGameMonth(info.purchaseTime) == TimeUtil::getGameMonth())
            spent.accumulatedCash += priceOf(*offer, info.marketType);
    }
}

} // namespace game
