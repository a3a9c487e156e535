#pragma once

#include <algorithm>

#include "data/store/StoreData.h"

namespace game {

// For whom an entry of the store is.
namespace OfferRules {

inline bool isForRace(const StoreData& offer, const RaceType& race) {
    return offer.racetypeFilters.empty() || std::ranges::count(offer.racetypeFilters, race) > 0;
}
inline bool isForLevel(const StoreData& offer, int32_t level) {
    return (offer.levelFilterMin == 0 && offer.levelFilterMax == 0) ||
           (level >= offer.levelFilterMin && level <= offer.levelFilterMax);
}

} // namespace OfferRules
} // namespace game
