/*
 * Changes a mine's output, towers and shield, leaving the reckoning of time to TimedIncValue.
 */
#include "records/production/ProductionState.h"

#include <algorithm>

#include "core/containers/ContainerExtention.h"

namespace game {

void ProductionState::reduceValue(int64_t date, float points) {
    // Settled against the old maximum first: 30 of 100 less 20 becomes 10 of 80.
    value.amount = std::max(value.getAmount(date) - points, 0.0f);
    value.maxValue = std::max(value.maxValue - points, 0.0f);
}

Maybe<TowerInfo> ProductionState::getTower(int32_t index) const {
    return ContainerExtention::Get(towers, index);
}

void ProductionState::setTower(int32_t index, const Maybe<TowerInfo>& tower) {
    ContainerExtention::Set(towers, index, tower);
}

void ProductionState::setShield(int64_t date, float seconds) {
    shield.init(date, 1, 0);
    // Set after init, which zeroes the amount; -60 reaches 0 after 60 seconds.
    shield.amount = -seconds;
}

} // namespace game
