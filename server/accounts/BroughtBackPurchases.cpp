// What was bought for real money, for who comes back from a copy.
#include <functional>

#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "engine/loop/FrameLoop.h"
#include "server/accounts/BroughtBack.h"
#include "server/accounts/SavedStates.h"
#include "server/subjects/store/PlatformPurchases.h"

namespace game {
namespace {

constexpr auto subject = "platformpurchases";

// Crystals and passes are his account's, and still there.
bool isThing(const std::string& storeId) {
    const StoreData* const offer = Data::LoadedTable<StoreTable>().Get(storeId);
    return offer && offer->pointType != RewardType::Crystal && offer->category != StoreCategory::ContentOpen;
}

// What somebody has bought and got since the copy was made is ready for him once more.
void makeReady(PlatformPurchases& now, const PlatformPurchases& then,
               const std::function<bool(const PurchaseInfoSchema&)>& isLost) {
    const auto isGot = [](const PurchaseInfoSchema* each) {
        return each && each->GetState() == PurchaseState::Confirmed;
    };
    for (const auto& each : now.list()) {
        const bool isPaidAgain = !each->voidedPayload.empty(); // for what the first purchase brings
        if (isPaidAgain || !isLost(*each)) continue;
        PurchaseInfoSchema* const purchase = now.find(*each->payload);
        const bool wasGot = isGot(then.find(*each->payload));
        // An earlier copy had come without it. In this one he has it.
        if (wasGot && purchase->GetProgress() == ePurchaseProgress::ReadyForConfirm)
            purchase->progress = static_cast<int32_t>(ePurchaseProgress::Confirmed);
        if (wasGot || !isGot(purchase)) continue;
        purchase->progress = static_cast<int32_t>(ePurchaseProgress::ReadyForConfirm);
        purchase->voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_VOIDED_NONE);
    }
}

} // namespace

void BroughtBack::purchases(Database& accounts, uint64_t account, uint64_t id) {
    const SavedStates saved{accounts, account, 0};
    auto now = saved.read<PlatformPurchases>(SavedStates::present, subject);
    const auto then = saved.read<PlatformPurchases>(SavedStates::copied, subject);
    makeReady(now, then, [=](const auto& each) { return each.teamId == id && isThing(each.storeId.get()); });
    saved.write(subject, now);
}

void BroughtBack::allPurchases(Database& copy) {
    const auto buyers = copy.select<uint64_t>(
        "SELECT account FROM former.states JOIN former.accounts other ON other.id = account"
        " JOIN main.accounts one ON one.id = other.id AND " +
            isSameAccount(SavedStates::formerly) + " WHERE character = 0 AND subject = ?",
        subject);
    const auto bringBack = [&](uint64_t account) {
        const SavedStates saved{copy, account, 0};
        auto now = saved.read<PlatformPurchases>(SavedStates::formerly, subject);
        const auto then = saved.read<PlatformPurchases>(SavedStates::present, subject);
        makeReady(now, then, [](const auto&) { return true; });
        saved.write(subject, now);
    };
    for (const auto& [buyer] : buyers) {
        const std::string what =
            format("What account {0} has paid for since the copy was made is not in it", buyer);
        FrameLoop::guarded(what.c_str(), [&, account = buyer] { bringBack(account); }); // it may be damaged
    }
}

} // namespace game
