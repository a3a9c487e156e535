/*
 * Keeps one purchase record for each store entry that an account has bought, and leaves the
 * counting rules to PurchaseSchemaExtensions. Records are found by store id and shared by pointer,
 * so a change to a found record shows in the list at once.
 */
#include "records/cash/UserPurchaseInfo.h"

#include <algorithm>

#include "data/store/StoreData.h"
#include "records/base/SyncRows.h"
#include "records/cash/PurchaseSchemaExtensions.h"

namespace game {

void UserPurchaseSchema::sync(ISynchronizer& s) {
    s.sync("storeId", storeId_);
    s.sync("time", time);
    s.sync("count", count);
}

UserPurchaseInfo::UserPurchaseInfo(List<std::shared_ptr<UserPurchaseSchema>> purchases)
    : userPurchases(std::move(purchases)) {
    userPurchases.edit();
}

std::shared_ptr<UserPurchaseSchema> UserPurchaseInfo::findUserPurchase(std::string_view storeId) const {
    // Searches from the front and expects that no row is null.
    const auto found = std::ranges::find_if(
        userPurchases, [&](const auto& purchase) { return purchase->storeId() == storeId; });
    return found == userPurchases.end() ? nullptr : *found;
}

int32_t UserPurchaseInfo::GetUserPurchaseCount(uint32_t curTime, const StoreData& storeData) const {
    // Although this method is const, an expired record is cleared in place. A missing one is
    // passed on as null and counts 0.
    return PurchaseSchemaExtensions::GetPurchaseCount(findUserPurchase(storeData.id).get(), curTime,
                                                      storeData);
}

std::shared_ptr<UserPurchaseSchema> UserPurchaseInfo::AddUserPurchase(const StoreData& storeData,
                                                                      int32_t count, uint32_t time) {
    std::shared_ptr<UserPurchaseSchema> purchase = findUserPurchase(storeData.id);
    if (!purchase) {
        purchase = std::make_shared<UserPurchaseSchema>(storeData.id);
        // The list and the caller share this record, so the purchase added below reaches both.
        userPurchases.edit().push_back(purchase);
    }
    PurchaseSchemaExtensions::AddPurchase(*purchase, time, count, storeData);
    return purchase;
}

void UserPurchaseInfo::sync(ISynchronizer& s) {
    syncRows(s, "userPurchases", userPurchases);
}

} // namespace game
