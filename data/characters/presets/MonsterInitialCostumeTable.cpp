/*
 * Checks the chosen costumes against the list of the class; a class without a list, or with an
 * empty one, accepts any choice.
 */
#include "data/characters/presets/MonsterInitialCostumeTable.h"

#include <algorithm>

namespace game {

bool MonsterInitialCostumeTable::Check(const RaceType& raceType, const List<ItemType>& itemTypes) const {
    const std::vector<ItemType>* const allowed = getItems(raceType);
    if (!allowed || allowed->empty()) return true;
    // all_of is true for an empty list, so choosing nothing needs its own test.
    return !itemTypes.empty() && std::ranges::all_of(itemTypes, [&](ItemType item) {
        return std::ranges::find(*allowed, item) != allowed->end();
    });
}

} // namespace game
