/*
 * Checks whether a price can be paid a number of times, and turns the result of a purchase into a
 * toast. The payment type decides which check applies.
 */
#include "client/net/stores/StoreHelper.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/net/session/Session.h"
#include "client/ui/toasts/Toast.h"
#include "data/store/StorePriceInfo.h"

namespace game {

BuyItemResultType StoreHelper::check(const StorePriceInfo& priceInfo, int32_t amount) {
    using enum BuyItemResultType;
    const TeamInfo* team = Session::getTeamInfo();
    switch (priceInfo.paymentType) {
        case RewardType::Exp:
        case RewardType::Level:
            return InvalidPaymentType;
        case RewardType::Cash:
            return Ok;
        case RewardType::None:
            return Inactivated;
        case RewardType::Material:
            // Check is compared with the amount as a number of times: 3 allows an amount of 2, but
            // not 4.
            return team && priceInfo.Check(*team) >= amount ? Ok : InsufficientMaterial;
        default:
            break;
    }
    // Stays the answer when there is no team, as hasPoint is not called then.
    BuyItemResultType lacking = InsufficientPoint;
    // Widened before multiplying: 300000 times 10000 is 3000000000, more than 32 signed bits hold.
    const int64_t price = int64_t{priceInfo.price} * amount;
    return team && team->hasPoint(priceInfo.paymentType, price, lacking) ? Ok : lacking;
}

void StoreHelper::onBuyResult(const NetMsg::BuyItem::Result& result) {
    if (result.result == BuyItemResultType::Ok) return Toast::ShowMsg(Toast::Key("store.buy_success"));
    const std::string why = format("store.{0}", result.result);
    // A result without a text of its own falls back to a general toast that carries its number.
    if (LocalStringMgr::hasString("toasts", why)) return Toast::ShowMsg(Toast::Key(why));
    Toast::ShowMsg(Toast::KeyWithParam("store.usefail", {static_cast<int32_t>(result.result)}));
}

} // namespace game
