#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "records/cash/PurchaseInfoSchema.h"

namespace game {

// An account's purchases for real money. A platform may take one back; the player can then pay again, which
// is a purchase of its own that names the first, the main one. When that is cancelled or taken back too, the
// next one names it, and so on: a chain of repurchases.
class InappPurchaseMgr {
public:
    using Purchases = std::vector<std::shared_ptr<PurchaseInfoSchema>>;

    // What the player sees of a purchase.
    struct State {
        PurchaseState state;
        bool repurchasing; // the state is that of its last repurchase

        bool operator==(const State&) const = default;
    };

    Purchases purchaseInfos; // the oldest first

    // Takes these in place of all others, and sorts them.
    void init(List<std::shared_ptr<PurchaseInfoSchema>> srcList);
    // By the time of their creation: -1, 0 or 1.
    static int32_t ComparePurchaseInfo(const PurchaseInfoSchema& x, const PurchaseInfoSchema& y);

    void insertNewData(std::shared_ptr<PurchaseInfoSchema> p) { purchaseInfos.push_back(std::move(p)); }
    // Takes the place of the one with the same payload, if there is one.
    void updatePurchase(std::shared_ptr<PurchaseInfoSchema> purchase);
    // Notes how far a purchase is, and gives it. A repurchase that is confirmed settles the one that it
    // replaces. Null, with an error in the log, when one of them is not there or was not taken back.
    std::shared_ptr<PurchaseInfoSchema> updatePurchase(std::string_view payload, ePurchaseProgress progress);

    State GetPurchaseState(const PurchaseInfoSchema& purchase) const;
    // The chain of a main purchase.
    Purchases GetRepurchaseInfos(std::string_view mainPayload, bool removeCanceled) const;
    // The main purchases that are not cancelled and that the player sees in one of these states; all of them
    // without a state.
    Purchases GetMainPurchaseInfos(std::span<const PurchaseState> filterTypes = {}) const;
    // All of them, or those that need the player's attention.
    Purchases GetMainPurchaseInfos_InfoList(bool typeAll) const;
    // Those whose goods are ready.
    Purchases GetMainPurchaseInfos_ReceiveAble() const;

    // The first of a store entry that waits for its receipt, or null.
    std::shared_ptr<PurchaseInfoSchema> FindPurchaseInfoWaitingReceipt(std::string_view storeId) const;

    // Whether the goods of a purchase that is no repurchase are ready.
    bool IsReceiveAble() const;
    // How many of a character's purchases need the player's attention.
    int32_t getNoticeCount(uint64_t teamId) const;
    bool IsRepurchasable(std::string_view payload) const;
    bool HasVoidedPurchase() const { return has(PurchaseState::Voided); }
    bool HasConfirmedPurchase() const { return has(PurchaseState::Confirmed); }
    // How many of a store entry are under way, for one character or, with 0, for all of the account.
    int32_t CountPurchasing(std::string_view storeId, uint64_t teamId) const;

private:
    std::shared_ptr<PurchaseInfoSchema> find(std::string_view payload) const;
    bool has(PurchaseState state) const;
};

} // namespace game
