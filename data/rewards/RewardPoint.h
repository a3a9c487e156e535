#pragma once

#include <cstdint>

#include "data/rewards/RewardType.h"

namespace game {

class ISynchronizer;
class MersenneTwister;

// Points that a reward row gives.
class RewardPoint {
public:
    RewardType type = RewardType::Exp;
    int64_t min = 0;
    int64_t max = 0;
    float rate = 0; // of the experience that the level takes, in place of an amount

    // An amount from min to max. Equal ones draw nothing.
    int64_t getValue(MersenneTwister& random) const;

    void sync(ISynchronizer& s);
};

} // namespace game
