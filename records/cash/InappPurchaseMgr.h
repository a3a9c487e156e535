#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "records/cash/PurchaseInfoSchema.h"

namespace game {

class StoreData;

// All purchases of an account for real money, in the order in which they were made.
//
// A purchase that the platform took back can be made again, as a repurchase that names it. That one may be
// taken back in its turn, so a main purchase has a chain of them, whose last one tells how it stands.
class InappPurchaseMgr {
public:
    using Purchase = std::shared_ptr<PurchaseInfoSchema>;
    using Purchases = std::vector<Purchase>;

    const Purchases& purchaseInfos() const { return purchaseInfos_; }

    void init(Purchases purchases); // in any order
    // By their time: -1 when x was made first, 1 when y was, else 0.
    static int32_t ComparePurchaseInfo(const PurchaseInfoSchema& x, const PurchaseInfoSchema& y);
    void insertNewData(Purchase purchase) { purchaseInfos_.push_back(std::move(purchase)); }

    // Takes the place of the one with its payload, if there is one.
    void updatePurchase(Purchase purchase);
    // Gives the purchase that changed. To confirm a repurchase also settles the one that it replaces. Null,
    // and a log line, when either is missing or the latter was not taken back.
    Purchase updatePurchase(std::string_view payload, ePurchaseProgress progress);

    // How a purchase stands for the player: as the last of its repurchases, if it has any.
    PurchaseState GetPurchaseState(const PurchaseInfoSchema& purchase, bool& repurchasing) const;
    Purchases GetRepurchaseInfos(std::string_view mainPayload, bool removeCanceled) const;

    // Main purchases that were not cancelled: those that stand so for the player, all without a state. One
    // that is asked for twice comes twice.
    Purchases GetMainPurchaseInfos(const std::vector<PurchaseState>& filterTypes) const;
    Purchases GetMainPurchaseInfos_InfoList(bool typeAll) const; // all, or those that are not done
    Purchases GetMainPurchaseInfos_ReceiveAble() const;

    // These look at each purchase by itself.
    bool IsReceiveAble() const; // whether a main purchase is
    bool IsRepurchasable(std::string_view payload) const;
    bool HasVoidedPurchase() const { return hasState(PurchaseState::Voided); }
    bool HasConfirmedPurchase() const { return hasState(PurchaseState::Confirmed); }
    int32_t getNoticeCount(uint64_t teamId) const; // of a character, what the player should look at

    // Purchases of a store entry that are under way, by a character, or by all for 0.
    int32_t CountPurchasing(std::string_view storeId, uint64_t teamId) const;
    // The first for the entry that has no receipt yet, or null.
    Purchase FindPurchaseInfoWaitingReceipt(const StoreData& storeData) const;

private:
    Purchase find(std::string_view payload) const;
    bool hasState(PurchaseState state) const;

    Purchases purchaseInfos_;
};

} // namespace game
