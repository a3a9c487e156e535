#include "client/net/stores/StoreHelper.h"

#include "client/net/session/Session.h"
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
            return team && priceInfo.Check(*team) >= amount ? Ok : InsufficientMaterial;
        default:
            break;
    }
    BuyItemResultType lacking = InsufficientPoint;
    const int64_t price = int64_t{priceInfo.price} * amount;
    return team && team->hasPoint(priceInfo.paymentType, price, lacking) ? Ok : lacking;
}

} // namespace game
