/*
 * Answers how much of a store entry has been bought, whether more may be, and until when a
 * subscription runs, and books new purchases. The entry's restrictType picks the holder of the
 * records throughout: UserPurchaseInfo for Account, TeamInfo for Character, nobody for None.
 * CheckRestrict judges by the counts of GetPurchasedCount, while GetPurchasedLastTime and
 * IsSubscribing read the record itself through findRecord. Nothing is kept here between calls, so
 * the caller brings the records and the time. UpdateRestrict does not look at the limit: who wants
 * it kept asks CheckRestrict first.
 */
#include "data/store/StoreTable.h"
#include "records/cash/InappPurchaseMgr.h"
#include "records/cash/PurchaseSchema.h"
#include "records/cash/PurchaseSchemaExtensions.h"
#include "records/cash/UserPurchaseInfo.h"
#include "state/TeamInfo.h"

namespace game {

namespace {

// The record that counts the entry's purchases, or null.
std::shared_ptr<const IPurchaseSchema> findRecord(const StoreData& entry, const TeamInfo& team,
                                                  const UserPurchaseInfo& userPurchases) {
    switch (entry.restrictType) {
        case StoreRestrictType::Account:
            return userPurchases.findUserPurchase(entry.id);
        case StoreRestrictType::Character:
            return team.findPurchase(entry.id);
        case StoreRestrictType::None:
            break;
    }
    return nullptr;
}

} // namespace

StoreTable::PurchasedCount StoreTable::GetPurchasedCount(const StoreData& entry, const TeamInfo& team,
                                                         const UserPurchaseInfo& userPurchases,
                                                         const InappPurchaseMgr& inappPurchases,
                                                         uint32_t curTime) {
    // Subscriptions count as unrestricted, so CheckRestrict lets them pass whatever their
    // restrictLimit; whether one still runs is for IsSubscribing to tell.
    if (PurchaseSchemaExtensions::isSubscribeItem(entry)) return {};
    switch (entry.restrictType) {
        case StoreRestrictType::None:
            return {};
        case StoreRestrictType::Account:
            return {true, userPurchases.GetUserPurchaseCount(curTime, entry),
                    inappPurchases.CountPurchasing(entry.id, 0)};
        case StoreRestrictType::Character:
            return {true, team.GetPurchaseCount(curTime, entry),
                    inappPurchases.CountPurchasing(entry.id, team.Id())};
    }
    // Reached only by a value outside the three cases. It counts as restricted with nothing
    // bought, so that CheckRestrict still holds the amount against the limit.
    return {true};
}

bool StoreTable::CheckRestrict(const StoreData& entry, const TeamInfo& team,
                               const UserPurchaseInfo& userPurchases, const InappPurchaseMgr& inappPurchases,
                               bool countPurchasing, uint32_t curTime, int32_t amount) {
    const PurchasedCount count = GetPurchasedCount(entry, team, userPurchases, inappPurchases, curTime);
    // The limit itself may be reached. With limit 5, 3 bought and 1 under way, an amount of 1
    // gives 5 and passes, and 2 gives 6 and fails; without countPurchasing 2 gives 5 and passes.
    // The sum runs in 64 bits, as three int32_t values could overflow.
    return !count.restricted ||
           int64_t{count.bought} + (countPurchasing ? count.purchasing : 0) + amount <= entry.restrictLimit;
}

void StoreTable::UpdateRestrict(const StoreData& entry, int32_t amount, uint32_t time, TeamInfo& team,
                                UserPurchaseInfo& userPurchases, const OnPurchaseSaved& onPurchaseSaved,
                                const OnUserPurchaseSaved& onUserPurchaseSaved) {
    // An entry of type None changes nothing and calls neither function. Subscriptions get no
    // exception here, unlike in GetPurchasedCount. The listener is called after the change, with
    // the record that the Add call returned.
    if (entry.restrictType == StoreRestrictType::Account) {
        const auto changed = userPurchases.AddUserPurchase(entry, amount, time);
        if (onUserPurchaseSaved) onUserPurchaseSaved(changed);
    } else if (entry.restrictType == StoreRestrictType::Character) {
        const auto changed = team.AddPurchase(entry, amount, time);
        if (onPurchaseSaved) onPurchaseSaved(changed);
    }
}

uint32_t StoreTable::GetPurchasedLastTime(const StoreData& entry, const TeamInfo& team,
                                          const UserPurchaseInfo& userPurchases) {
    const auto record = findRecord(entry, team, userPurchases);
    return record ? record->time : 0;
}

std::pair<bool, uint32_t> StoreTable::IsSubscribing(const StoreData* entry, const TeamInfo& team,
                                                    const UserPurchaseInfo& userPurchases, uint32_t curTime) {
    if (!entry) return {true, 0};
    if (!PurchaseSchemaExtensions::isSubscribeItem(*entry)) return {false, 0};
    const auto record = findRecord(*entry, team, userPurchases);
    uint32_t expireTime;
    // The record may be null and is passed on as such. expireTime has no value before this call
    // and is returned in both outcomes.
    const bool expired = PurchaseSchemaExtensions::IsExpired(record.get(), curTime, *entry, expireTime);
    return {!expired, expireTime};
}

} // namespace game
