/*
 * Answers how often an entry may still be bought and under which name it is sold for real money.
 * Limits combine the session's team, the account's purchase record and the purchases held by
 * IMarket, which StoreTable counts against the present time. purchasedCount gathers these,
 * GetPurchasableCountByLimit turns them into a remainder, and isAbleCheckPurchasedCount reduces
 * that to yes or no. countPurchase writes to the records that the other functions read.
 */
#include "client/net/stores/PurchaseRules.h"

#include <algorithm>
#include <limits>

#include "client/net/session/Session.h"
#include "client/net/stores/IMarket.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable_Market.h"
#include "records/cash/UserPurchaseInfo.h"
#include "state/purse/Payment.h"

namespace game {

BuyItemResultType StoreHelper::check(const StorePriceInfo& price, int32_t amount) {
    const TeamInfo* const team = Session::getTeamInfo();
    return team ? Payment::check(*team, price, amount) : BuyItemResultType::InsufficientPoint;
}

// --- Limits ---

// An account without any purchase has no record.
static const UserPurchaseInfo& accountPurchases() {
    // Static, because the function returns a reference that must outlive the call.
    static const UserPurchaseInfo none;
    const Session* const session = Session::instance();
    return session && session->userPurchaseInfo ? *session->userPurchaseInfo : none;
}

StoreTable::PurchasedCount StoreHelper::purchasedCount(const StoreData& entry) {
    const TeamInfo* const team = Session::getTeamInfo();
    // The empty result leaves the entry unrestricted, so a caller that must tell a missing team
    // from a missing limit has to check the team itself.
    if (!team || entry.restrictType == StoreRestrictType::None) return {};
    return StoreTable::GetPurchasedCount(entry, *team, accountPurchases(), IMarket::get().purchases(),
                                         TimeUtil::GetCurrentUSec());
}

int32_t StoreHelper::GetPurchasableCountByLimit(const StoreData& entry) {
    if (!Session::getTeamInfo()) return -1;
    const auto [restricted, bought, purchasing] = purchasedCount(entry);
    if (!restricted) return std::numeric_limits<int32_t>::max();
    // Purchases under way count like finished ones: a limit of 5 with 3 bought and 1 purchasing
    // leaves 1. Counts above the limit give 0, so that -1 keeps its own meaning.
    return static_cast<int32_t>(std::max<int64_t>(0, int64_t{entry.restrictLimit} - bought - purchasing));
}

bool StoreHelper::isAbleCheckPurchasedCount(std::string_view storeId) {
    const StoreData* const entry = Data::LoadedTable<StoreTable>().Get(storeId);
    // Above 0 also rejects the -1 for a missing team.
    return entry && GetPurchasableCountByLimit(*entry) > 0;
}

uint32_t StoreHelper::GetPurchaseLastBuyTime(std::string_view storeId) {
    const StoreData* const entry = Data::LoadedTable<StoreTable>().Get(storeId);
    const TeamInfo* const team = Session::getTeamInfo();
    return entry && team ? StoreTable::GetPurchasedLastTime(*entry, *team, accountPurchases()) : 0;
}

void StoreHelper::countPurchase(TeamInfo& mine, const StoreData& entry, int32_t amount, uint32_t time) {
    auto& account = Session::instance()->userPurchaseInfo;
    // Needs a session. The first purchase creates the account's record here, since UpdateRestrict
    // takes it by reference.
    if (!account) account = std::make_shared<UserPurchaseInfo>();
    StoreTable::UpdateRestrict(entry, amount, time, mine, *account, {}, {});
}

// --- Real money ---

Text StoreHelper::GetMarketItemId(std::string_view storeId, Platform marketPlatform,
                                  std::string_view marketSubType) {
    const StoreMarketDataUnit* const unit = Data::LoadedTable<StoreTable_Market>().findById(storeId);
    return unit ? unit->getMarketItemId(marketPlatform, marketSubType) : Text();
}

bool StoreHelper::isAbleOnMarket(std::string_view storeId, Platform marketType,
                                 std::string_view marketSubType) {
    if (!Data::LoadedTable<StoreTable>().Get(storeId)) return false;
    // An entry that is not IAP passes without a market id; an IAP entry needs one for this
    // platform and subtype.
    return !Data::LoadedTable<StoreTable_Market>().isIap(storeId) ||
           !GetMarketItemId(storeId, marketType, marketSubType).empty();
}

} // namespace game
