/*
 * Checks and takes a price in points or items, as many times as the amount says. pay does not ask
 * check again, so the caller must have had Ok for the same price and amount.
 */
#include "state/purse/Payment.h"

#include "data/store/StorePriceInfo.h"
#include "state/TeamInfo.h"

namespace game {

BuyItemResultType Payment::check(const TeamInfo& team, const StorePriceInfo& price, int32_t amount) {
    using enum BuyItemResultType;
    switch (price.paymentType) {
        case RewardType::Exp:
        case RewardType::Level:
            return InvalidPaymentType;
        case RewardType::Cash:
            return Ok;
        case RewardType::None:
            return Inactivated;
        case RewardType::Material:
            return price.Check(team) >= amount ? Ok : InsufficientMaterial;
        default:
            break;
    }
    BuyItemResultType lacking = InsufficientPoint;
    // Widened before it is multiplied, so that a large amount cannot overflow 32 bits. hasPoint
    // overwrites lacking with the result for that currency. It wants more than 0 points, so a
    // price of 0 is not Ok here.
    return team.hasPoint(price.paymentType, int64_t{price.price} * amount, lacking) ? Ok : lacking;
}

void Payment::payMaterial(TeamInfo& team, const StorePriceInfo& price, int32_t amount) {
    if (price.paymentType != RewardType::Material) return;
    for (const StorePriceMaterialElem& each : price.GetPaymentMaterials()) {
        team.inventory.takeMaterial(static_cast<int32_t>(each.itemType), each.reqNum * amount);
    }
}

void Payment::pay(TeamInfo& team, const StorePriceInfo& price, int32_t amount,
                  std::vector<PointElem>& points) {
    payMaterial(team, price, amount);
    if (price.paymentType == RewardType::Material) return;
    team.reducePoint(price.paymentType, int64_t{price.price} * amount, points);
}

} // namespace game
