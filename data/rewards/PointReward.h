#pragma once

#include "core/containers/Maybe.h"
#include "data/rewards/PointElem.h"

namespace game {

// The points of a reward, an element for each kind. Premium currency has no place here: it goes to the bucket
// of a platform, see CashPurchaseInfo.
class PointReward {
public:
    List<PointElem> vals = std::vector<PointElem>();
    JSON_MEMBERS(vals)

    // 0 for a kind that it lacks.
    int64_t Get(RewardType type) const;
    int64_t Gold() const { return Get(RewardType::Gold); }
    void Add(RewardType type, int64_t nval);
    void Remove(RewardType type);

    void sync(ISynchronizer& s);
};

} // namespace game
