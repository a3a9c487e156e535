#include "state/purse/Payment.h"

#include "data/store/StorePriceInfo.h"
#include "state/TeamInfo.h"

namespace game {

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
