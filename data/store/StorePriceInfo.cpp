#include "data/store/StorePriceInfo.h"

#include <algorithm>

#include "sync/ISynchronizer.h"

namespace game {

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
            found->reqNum += price;
        }
    }
    return materials;
}

void StorePriceInfo::sync(ISynchronizer& s) {
    s.syncenum("paymentType ", paymentType); // the blank is part of the key
    s.syncenum("paymentMaterials", materialItemTypes);
    s.sync("price", price);
}

} // namespace game
