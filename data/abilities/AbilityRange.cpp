/*
 * Places a value within an ability's range and syncs the range.
 */
#include "data/abilities/AbilityRange.h"

#include "core/math/MathHelper.h"
#include "sync/ISynchronizer.h"

namespace game {

float AbilityRange::calcRate(float value) const {
    // Needs max to differ from min. From 100 to 300, a value of 150 gives 0.25 and 400 gives 1.
    return MathHelper::Clamp((value - min) / (max - min), 0.0f, 1.0f);
}

void AbilityRange::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("min", min);
    s.sync("max", max);
}

} // namespace game
