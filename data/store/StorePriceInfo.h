#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/items/ItemType.h"
#include "data/rewards/RewardType.h"

namespace game {

class ISynchronizer;
class TeamInfo;

// Material items that a price asks for.
class StorePriceMaterialElem {
public:
    ItemType itemType = ItemType::None;
    int32_t reqNum = 0;

    void sync(ISynchronizer& s);

    bool operator==(const StorePriceMaterialElem&) const = default;
};

// A price in points, in real money (RewardType::Cash) or in items (RewardType::Material).
class StorePriceInfo {
public:
    RewardType paymentType = RewardType::None;
    List<ItemType> materialItemTypes;
    int32_t price = 0; // of points, or of each of the items
    JSON_MEMBERS(paymentType, materialItemTypes, price)

    // An item that is listed twice costs twice the price. Absent for a price without items.
    List<StorePriceMaterialElem> GetPaymentMaterials() const;

    // How many units the character can pay for: 2147483647 of what is free.
    int32_t Check(const TeamInfo& team) const;

    void sync(ISynchronizer& s);

    bool operator==(const StorePriceInfo&) const = default;
};

} // namespace game
