#pragma once

#include <algorithm>

#include "data/locks/ContentLockType.h"
#include "data/store/StoreData.h"
#include "data/store/StoreMenuTable.h"

namespace game {

// For whom an entry of the store is, and when.
namespace OfferRules {

inline bool isForRace(const StoreData& offer, const RaceType& race) {
    return offer.racetypeFilters.empty() || std::ranges::count(offer.racetypeFilters, race) > 0;
}
inline bool isForLevel(const StoreData& offer, int32_t level) {
    return (offer.levelFilterMin == 0 && offer.levelFilterMax == 0) ||
           (level >= offer.levelFilterMin && level <= offer.levelFilterMax);
}

// The content of an entry, which is not for sale while the operators have closed that.
inline ContentLockType contentOf(const StoreData& offer) {
    using namespace StoreMenuCategoryUtil;
    const bool isOfNpc = std::ranges::any_of(
        offer.menu, [](StoreMenuCategory menu) { return IsNpcShop(menu) || IsCollectorShop(menu); });
    return isOfNpc ? ContentLockType::NpcStore : ContentLockType::Store;
}

// Traders may give something away. In the store itself a price of 0 is none.
inline bool isFree(const StoreData& offer, const StorePriceInfo& price) {
    const bool isInPoints =
        price.paymentType >= RewardType::Gold && price.paymentType <= RewardType::SkyLight;
    return isInPoints && price.price == 0 && contentOf(offer) == ContentLockType::NpcStore;
}

} // namespace OfferRules
} // namespace game
