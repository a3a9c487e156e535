#pragma once

#include <cstdint>

#include "core/json/JsonMembers.h"
#include "data/rewards/RewardType.h"

namespace game {

class ISynchronizer;

// An amount of points of one kind: a price, a reward, or a change of a balance, where less than 0 is taken
// away.
class PointElem {
public:
    RewardType type = RewardType::Exp;
    int64_t point = 0;
    JSON_MEMBERS(type, point)

    PointElem() = default;
    PointElem(RewardType type, int64_t point) : type(type), point(point) {}

    void sync(ISynchronizer& s);

    bool operator==(const PointElem&) const = default;
};

} // namespace game
