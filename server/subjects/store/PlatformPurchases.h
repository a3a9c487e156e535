#pragma once

#include <string_view>

#include "records/cash/PurchaseInfoSchema.h"
#include "server/State.h"
#include "sync/ISynchronizer.h"

namespace game {

class Player;
class StoreData;
class TeamInfo;

struct PlatformPurchase : ISyncObjectNullable {
    PurchaseInfoSchema info;
    Text orderId; // of the store, once it is paid

    void sync(ISynchronizer& s) override;
};

// What an account has bought for real money, or was about to, in the order in which it began. What somebody
// has paid for stays until he has got it, whatever else happened to the purchase.
class PlatformPurchases {
public:
    PurchaseInfoSchema* find(std::string_view payload) const; // null for none

    static uint64_t ownerOf(std::string_view payload); // the account that has begun it; 0 for none

    // Null for one who has begun so many without paying. It names its account.
    PurchaseInfoSchema* begin(PurchaseInfoSchema purchase, int32_t mostUnpaid = 100);
    // Notes the order that has paid a purchase. Each order pays for one, and each purchase takes one: false
    // when another one has paid it. The same one may come again, since its sender may not have heard the
    // answer.
    bool pay(std::string_view payload, std::string_view orderId);

    List<std::shared_ptr<PurchaseInfoSchema>> list() const; // copies, for the client

    // Refuses whoever has had his money back for something that he still has. He pays again before he plays,
    // or gives others what may have come of it.
    static void needPaid(const Player& player);

    // In the store of a Platform, as a client names it; else the highest of all.
    static int32_t priceOf(const StoreData& offer, int32_t platform);
    // What the account has paid this month, with any of its characters: the young may only spend so much.
    void countSpent(TeamInfo& team) const;

    void sync(ISynchronizer& s) { s.sync("all", all_); }

private:
    PlatformPurchase* entry(std::string_view payload) const;

    List<std::shared_ptr<PlatformPurchase>> all_;
};
inline const AccountState<PlatformPurchases> platformPurchases("platformpurchases");

} // namespace game
