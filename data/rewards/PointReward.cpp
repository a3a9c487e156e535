/*
 * Keeps a list of amounts with one element for each kind, found by a linear search. Add merges
 * into the element of its kind, which is what lets Get stop at the first match.
 */
#include "data/rewards/PointReward.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "sync/ISynchronizer.h"

namespace game {

int64_t PointReward::Get(RewardType type) const {
    const auto found = std::ranges::find(vals, type, &PointElem::type);
    return found == vals.end() ? 0 : found->point;
}

void PointReward::Add(RewardType type, int64_t nval) {
    // Adding 0 creates no element. A sum that comes to 0 does keep its element: 5 and then -5
    // leave one with 0, for which Get answers the same as for a missing kind.
    if (nval == 0) return;
    if (type == RewardType::Crystal) {
        Logger::Exception("PointReward doesn't support crystal. Use RewardInfo.cashPurchased instead");
    }
    const auto found = std::ranges::find(vals.edit(), type, &PointElem::type);
    if (found == vals.end()) {
        vals.edit().emplace_back(type, nval);
    } else {
        found->point += nval;
    }
}

void PointReward::Remove(RewardType type) {
    // Without a list there is nothing to remove, and edit is not called.
    if (vals.present()) std::erase_if(vals.edit(), [&](const PointElem& val) { return val.type == type; });
}

void PointReward::sync(ISynchronizer& s) {
    s.sync("vals", vals);
}

} // namespace game
