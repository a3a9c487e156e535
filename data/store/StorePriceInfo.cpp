/*
 * Works out how many units a team can pay for, in points or in material items. Check sends both
 * cases through unitsFor; for materials it first merges the listed items into totals.
 */
#include "data/store/StorePriceInfo.h"

#include <algorithm>
#include <limits>

#include "state/TeamInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// A price of 0 or less counts as free, which also avoids dividing by zero. Otherwise a balance of
// 250 at a price of 100 gives 2, and a negative balance gives 0.
int32_t unitsFor(int64_t balance, int32_t price) {
    constexpr int64_t most = std::numeric_limits<int32_t>::max();
    return static_cast<int32_t>(price <= 0 ? most : std::clamp<int64_t>(balance / price, 0, most));
}

} // namespace

void StorePriceMaterialElem::sync(ISynchronizer& s) {
    s.syncenum("itemType", itemType);
    s.sync("reqNum", reqNum);
}

List<StorePriceMaterialElem> StorePriceInfo::GetPaymentMaterials() const {
    List<StorePriceMaterialElem> materials;
    for (const ItemType itemType : materialItemTypes) {
        auto& elements = materials.edit();
        const auto found = std::ranges::find(elements, itemType, &StorePriceMaterialElem::itemType);
        if (found == elements.end()) {
            elements.push_back({itemType, price});
        } else {
            // With a price of 5, a list of A, A and B asks for 10 of A and 5 of B.
            found->reqNum += price;
        }
    }
    return materials;
}

int32_t StorePriceInfo::Check(const TeamInfo& team) const {
    if (paymentType != RewardType::Material) return unitsFor(team.getPoint(paymentType), price);
    const List<StorePriceMaterialElem> materials = GetPaymentMaterials();
    // Without this an empty material list would leave the starting maximum, as if the entry were
    // free.
    if (materials.absent()) return 0;
    int32_t units = std::numeric_limits<int32_t>::max();
    for (const auto& [itemType, reqNum] : materials) {
        const int32_t owned = team.inventory.countMaterial(static_cast<int32_t>(itemType));
        // The scarcest item decides: 25 owned of 10 needed and 5 owned of 5 needed give 2 and 1,
        // so 1 unit.
        units = std::min(units, unitsFor(owned, reqNum));
    }
    return units;
}

void StorePriceInfo::sync(ISynchronizer& s) {
    s.syncenum("paymentType ", paymentType); // the blank is part of the key
    s.syncenum("paymentMaterials", materialItemTypes);
    s.sync("price", price);
}

} // namespace game
