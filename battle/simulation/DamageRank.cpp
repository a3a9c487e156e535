/*
 * Sums damage per id and derives places from the sums on request, so no sorted order has to be
 * kept up.
 */
#include "battle/simulation/DamageRank.h"

#include <algorithm>

namespace game {

void DamageRank::Add(uint64_t teamId, float dmg) {
    // The first damage of an id creates an empty entry here, which is filled below.
    std::shared_ptr<Elem>& elem = elems_[teamId];
    if (!elem) {
        elem = std::make_shared<Elem>();
        elem->teamId = teamId;
    }
    elem->dmg += dmg;
    elem->dirty = true;
}

// Hands out the live element, so later damage shows in it.
std::shared_ptr<DamageRank::Elem> DamageRank::Get(uint64_t teamId) const {
    const std::shared_ptr<Elem>* const elem = elems_.find(teamId);
    return elem ? *elem : nullptr;
}

int32_t DamageRank::GetRank(uint64_t teamId) const {
    const std::shared_ptr<Elem> own = Get(teamId);
    if (!own) return -1;
    // Counts itself too. With 50, 30, 30 and 10, the 50 gets 1 and both 30s get 3.
    return static_cast<int32_t>(std::count_if(
        elems_.begin(), elems_.end(), [&](const auto& entry) { return entry.second->dmg >= own->dmg; }));
}

std::vector<std::shared_ptr<DamageRank::Elem>> DamageRank::GetListToBroadcast(bool dirtyOnly) const {
    std::vector<std::shared_ptr<Elem>> list;
    for (const auto& [teamId, elem] : elems_) {
        if (elem->dirty || !dirtyOnly) list.push_back(elem);
    }
    return list;
}

} // namespace game
