#include "client/store/rules/Purchase.h"

#include "client/answers/Unanswered.h"
#include "client/store/InAppMgr.h"
#include "client/store/StoreLockManager.h"
#include "client/store/confirm/StoreConfirmWindow.h"
#include "client/store/rules/StoreHelper.h"
#include "client/ui/windows/Window.h"
#include "engine/loop/FrameLoop.h"
#include "state/purse/OfferRules.h"

namespace game {

using NetMsg::BuyItem;

bool mustWaitToBuy(const StoreData& entry, int32_t priceIdx) {
    return entry.GetPrice(priceIdx).paymentType != RewardType::Cash && mustWait<BuyItem>();
}

bool mayBuy(const Purchase& wanted) {
    const StoreData& entry = wanted.entry;
    const StorePriceInfo& price = entry.GetPrice(wanted.priceIdx);
    const BuyItemResultType lacking =
        OfferRules::isFree(entry, price) ? BuyItemResultType::Ok : StoreHelper::check(price, wanted.amount);
    if (lacking != BuyItemResultType::Ok) return StoreHelper::onError(lacking, &price), false;
    if (mustWaitToBuy(entry, wanted.priceIdx)) return false;
    if (StoreLockManager::isLock(entry.id) || StoreLockManager::isDisable(entry.id))
        return MessageWindow::ShowOk("storelock.locked"), false;
    return !ContentLocks::get().isLock(OfferRules::contentOf(entry), true);
}

// The last purchase that was sent.
static struct {
    const StoreData* entry;
    double time; // real
    uint64_t frame;
} last{};

// Whether it is the second tap of a double one. The answer to the first may have come already, and the same
// button would buy once more.
static bool isDoubleTap(const StoreData& entry) {
    constexpr double doubleTap = 0.5;     // seconds
    constexpr uint64_t slowDoubleTap = 2; // frames, each of which takes one press or release
    const bool isSoon =
        FrameLoop::realTime() - last.time < doubleTap || FrameLoop::frame() - last.frame <= slowDoubleTap;
    return isSoon && last.entry == &entry;
}

bool DoBuy(Component* who, const Purchase& wanted, std::function<void(const BuyItem::Result&)> then) {
    if (isDoubleTap(wanted.entry) || !mayBuy(wanted)) return false;
    last = {&wanted.entry, FrameLoop::realTime(), FrameLoop::frame()};
    if (wanted.entry.GetPrice(wanted.priceIdx).paymentType == RewardType::Cash)
        return InAppMgr::BuyQuery(&wanted.entry), true;
    BuyItem request;
    request.storeId = wanted.entry.id;
    request.targetId = wanted.targetId;
    request.priceIdx = wanted.priceIdx;
    request.amount = wanted.amount;
    request.skipResultEff = wanted.skipsEffect;
    request.nameToChange = wanted.name;
    request.itemsToChange = wanted.items;
    const auto answered = [then, who = Ref(who), skips = wanted.skipsEffect,
                           saysWhy = wanted.saysWhy](const BuyItem::Result& reply) {
        if (reply.result == BuyItemResultType::Ok || saysWhy) {
            StoreHelper::onBuyResult(reply, skips);
        } else {
            Toast::ShowMsg(Toast::Key("errormsgs", "UnknownError"));
        }
        if (then && who) then(reply);
    };
    ask(WindowManager::instance(), request, answered,
        [&entry = wanted.entry, isPresent = wanted.targetId != 0](const ReqError& error) {
            if (error.errType != ReqError::Type::TimeOut) return;
            StoreConfirmWindow::closeFor(entry); // he may have it, and would buy it twice
            // Of a present he sees nothing but its price.
            tellUnanswered(Toast::Key(isPresent ? "store.unansweredgift" : "store.unanswered"));
        });
    return true;
}

} // namespace game
