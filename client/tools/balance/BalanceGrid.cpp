/*
 * Walks a square spiral, one place for each call.
 */
#include "client/tools/balance/BalanceGrid.h"

#include <utility>

namespace game {

// The sides run 1, 1, 2, 2, 3 steps: from (0, 0) in x and z come (0, 3), (3, 3), (3, 0), (3, -3).
Vector3 BalanceGrid::GetPos() {
    if (std::exchange(isFirst_, false)) return currentPos_;
    if (currentDirCount_ > 0) {
        --currentDirCount_;
    } else {
        direction_ = (direction_ + 1) % 4;
        if (hasTurned_) ++maxDirCount_;
        hasTurned_ = !hasTurned_;
        currentDirCount_ = maxDirCount_ - 1;
    }
    const Vector3 steps[] = {{0, 0, height}, {width, 0, 0}, {0, 0, -height}, {-width, 0, 0}};
    return currentPos_ += steps[direction_];
}

} // namespace game
