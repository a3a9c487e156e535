/*
 * Draws an amount of points between two bounds; rate has no part in it.
 */
#include "data/rewards/RewardPoint.h"

#include "core/random/MersenneTwister.h"
#include "sync/ISynchronizer.h"

namespace game {

int64_t RewardPoint::getValue(MersenneTwister& random) const {
    // The upper end is exclusive: 5 to 7 calls Next(5, 8).
    return min == max ? min : random.Next(min, max + 1);
}

void RewardPoint::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("min", min);
    s.sync("max", max);
    s.sync("rate", rate);
}

} // namespace game
