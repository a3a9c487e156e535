/*
 * Chooses the special offers that fit the player and keeps them in two lists: ready_ for those
 * that wait to come up, running_ for those whose time is counting down. The start of a field
 * battle and a gain in level feed checkSpecialOffer, which fills ready_ and asks for a showing.
 * onFrame then opens the window, which takes its offer with popNewOffer. For offers that sell
 * something, the last buy time decides the list: at zero they may wait, afterwards they may run.
 * forcedRrefresh rebuilds running_ from the table and fires changed when something differs.
 */
#include "client/store/offers/SpecialOfferManager.h"

#include <algorithm>
#include <utility>

#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/SaveDataField.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/field/loading/LoadingUI.h"
#include "client/net/stores/IMarket.h"
#include "client/net/stores/PurchaseRules.h"
#include "client/store/InAppMgr.h"
#include "client/store/StoreLockManager.h"
#include "client/store/offers/SpecialOfferWindow.h"
#include "client/ui/windows/Window.h"
#include "engine/objects/Scenes.h"
#include "records/events/EventUserInfo.h"
#include "state/rewards/RewardInfo.h"

namespace game {

constinit Event<> SpecialOfferManager::changed;

static const SpOfferSetting& setting() {
    return VersionCheckModule::serverstatus().SpOfferSetting;
}

// The character can buy this entry of the store.
static bool isStoreMarketAbleCheck(const std::string& storeId) {
    IMarket& market = IMarket::get();
    return Data::LoadedTable<StoreTable>().Get(storeId) &&
           StoreHelper::isAbleOnMarket(storeId, market.marketPlatform(), market.marketSubType()) &&
           StoreHelper::isAbleCheckPurchasedCount(storeId) && !StoreLockManager::isLock(storeId) &&
           !StoreLockManager::isDisable(storeId);
}

// Whether the player has not heard of the offer yet. Those that lead to the store are told of in another way.
static bool isNew(const SpecialOfferPopupData& offer) {
    return offer.offerType == SpecialOfferManager::OfferType::OpenStore ||
           (isStoreMarketAbleCheck(offer.storeId.get()) &&
            StoreHelper::GetPurchaseLastBuyTime(offer.storeId.get()) == 0);
}

// Whether the offer has time left. Some have a time of their own.
static bool isInTime(const SpecialOfferPopupData& offer) {
    using enum SpecialOfferManager::OfferType;
    return (offer.offerType != Period && offer.offerType != TimeSale) ||
           PeriodDateTime::IsBetween(TimeUtil::Now().toLocal(), offer.periodStart, offer.periodEnd);
}

// Whether people of an app store look at the game before it is let in: they see all offers.
static bool isReview() {
    return VersionCheckModule::serverGroup() == "REVIEW";
}

// Empty when the server has switched offers off, the table is not there or no character is loaded.
// The pointers are those of the table's rows, so the lists of the manager can compare offers by
// address.
static std::vector<const SpecialOfferPopupData*> allOffers() {
    const auto* const table = setting().useOffer ? Data::GetTable<SpecialOfferPopupTable>() : nullptr;
    if (!table || !Session::getTeamInfo()) return {};
    const auto all = table->GetList();
    return {all.begin(), all.end()};
}

Routine SpecialOfferManager::DoInit(TaskToken) {
    listen(FieldBattleSceneParam::begun, [this](const FieldBattleSceneParam&) { checkAll(); });
    listen(Session::onApplyReward, [this](const RewardInfo& reward) {
        if (reward.exp->isLevelUp) checkSpecialOffer(OfferType::Level, reward.exp->newLevel);
    });
    listen(InAppMgr::paid, SpecialOfferWindow::closeOffer);
    co_return;
}

// --- Those that are due ---

void SpecialOfferManager::checkAll() {
    // isDue does not read the value for these types, so 0 will do. Level and Return need the
    // session and follow below.
    for (const OfferType type :
         {OfferType::OpenStore, OfferType::FirstConnect, OfferType::Period, OfferType::TimeSale}) {
        checkSpecialOffer(type, 0);
    }
    const Session* const session = Session::instance();
    if (!session) return;
    checkSpecialOffer(OfferType::Level, session->getHeroLevel());
    forcedRrefresh();
    if (session->eventUserInfo) {
        checkSpecialOffer(OfferType::Return, session->eventUserInfo->preConnectDay);
    }
}

static std::string todayKey(std::string_view offerId) {
    return format("CheckTodayOffer_{0}", offerId);
}
void SpecialOfferManager::DoNotOpenToday(std::string_view offerId) {
    ClientSaveData::SetString(todayKey(offerId), toText(TimeUtil::getGameDay()));
}

// Not a mere question for OpenStore: a yes is noted in told_, so the same offer gets a no the next
// time. Ask only when the offer will be queued. Level compares with at least, so a character who
// reaches level 30 also gets an offer for level 20 that was not shown before.
bool SpecialOfferManager::isDue(const Offer& offer, int32_t value) {
    switch (offer.offerType) {
        case OfferType::Period:
        case OfferType::TimeSale:
            return isInTime(offer);
        case OfferType::Level:
            return value >= offer.checkLevel;
        case OfferType::Return:
            return value >= offer.returnCheckDay;
        case OfferType::OpenStore: {
            // The refusal is kept as the text of the game day on which it was made. It stops
            // counting by itself once the day differs, so nothing has to delete it.
            const bool isUnwanted =
                ClientSaveData::GetString(todayKey(offer.specialOfferId)) == toText(TimeUtil::getGameDay());
            if (isUnwanted || std::ranges::count(told_, &offer) > 0) return false;
            told_.push_back(&offer);
            return true;
        }
        default:
            return true;
    }
}

void SpecialOfferManager::checkSpecialOffer(OfferType type, int32_t value) {
    for (const Offer* const each : allOffers()) {
        // An offer that is already waiting or running is passed over, so repeated checks put no
        // duplicates in ready_.
        if (each->offerType != type || !isNew(*each) || std::ranges::count(ready_, each) > 0 ||
            std::ranges::count(running_, each) > 0)
            continue;
        if (isDue(*each, value) || isReview()) ready_.push_back(each);
    }
    showNext();
}

// Drops offers that the player has bought or refused while they waited, and those whose time is over.
void SpecialOfferManager::dropOld() {
    // Conditions are tested again here because an offer may wait long between being queued and
    // being shown.
    std::erase_if(ready_,
                  [](const Offer* each) { return !isNew(*each) || !(isInTime(*each) || isReview()); });
}

// The offer leaves the queue for good, so call this only when it will really be shown.
const SpecialOfferPopupData* SpecialOfferManager::popNewOffer() {
    dropOld();
    if (ready_.empty()) return nullptr;
    const Offer* const next = ready_.front();
    ready_.erase(ready_.begin());
    return next;
}

// --- Those that run ---

const std::vector<const SpecialOfferPopupData*>& SpecialOfferManager::GetManageList() {
    static const std::vector<const Offer*> none;
    // This is the live list, which the next refresh replaces. Do not keep its elements' iterators
    // across a frame.
    return Instance ? Instance->running_ : none;
}

// A time sale ends at the date in its row. Others end a fixed span after the last buy time: begun
// at 1000 with a MaxCheckTime of 3600, the end is 4600. Without a buy time there is no end yet.
uint32_t SpecialOfferManager::getRemainTime(const Offer& offer) {
    if (offer.offerType == OfferType::TimeSale) {
        if (offer.periodEnd.absent()) return 0;
        return TimeUtil::ToUSec(
            PeriodDateTime::GetAbsDate(offer.periodEnd, TimeUtil::Now().toLocal(), false));
    }
    const uint32_t begun = StoreHelper::GetPurchaseLastBuyTime(offer.storeId.get());
    return begun == 0 ? 0 : begun + static_cast<uint32_t>(setting().MaxCheckTime);
}

uint32_t SpecialOfferManager::getNextRemainTime() {
    uint32_t first = 0;
    for (const Offer* const each : GetManageList()) {
        const uint32_t end = getRemainTime(*each);
        // Zero means no end and must not win as the smallest: ends of 0, 500 and 300 give 300.
        if (end != 0 && (first == 0 || end < first)) first = end;
    }
    return first;
}

static bool isRunning(const SpecialOfferPopupData& offer) {
    using OfferType = SpecialOfferManager::OfferType;
    if (offer.offerType == OfferType::OpenStore || !isStoreMarketAbleCheck(offer.storeId.get()) ||
        StoreHelper::GetPurchaseLastBuyTime(offer.storeId.get()) == 0)
        return false;
    // The end itself is excluded: an offer that ends at 4600 still runs at 4599 and is gone at
    // 4600.
    return offer.offerType == OfferType::TimeSale
               ? isInTime(offer)
               : TimeUtil::GetCurrentUSec() < SpecialOfferManager::getRemainTime(offer);
}

void SpecialOfferManager::forcedRrefresh() {
    lastRefresh_ = TimeUtil::GetCurrentUSec();
    auto running = allOffers();
    std::erase_if(running, [](const Offer* each) { return !isRunning(*each); });
    const bool isSame = running == running_;
    // Has to be stored before getNextRemainTime is called, which reads running_ through
    // GetManageList.
    running_ = std::move(running);
    const uint32_t end = getNextRemainTime(); // who buys one again has more time for it
    // The exchange stands first because the second test may be skipped: the other way round, a
    // changed list would leave the old end in firstEnd_.
    if (std::exchange(firstEnd_, end) != end || !isSame) changed();
}

void SpecialOfferManager::onFrame() {
    if (TimeUtil::GetCurrentUSec() != lastRefresh_) forcedRrefresh();
    // comesUp_ stays set during a loading screen, so the offer is tried again in the frames after
    // it.
    if (!comesUp_ || Scenes::find<LoadingUI>()) return;
    comesUp_ = false;
    dropOld();
    // Without this test, ShowOffer(true) would open the window for the running offers, unasked.
    if (!ready_.empty()) SpecialOfferWindow::ShowOffer(true);
}

} // namespace game
