/*
 * Adds up what food brings to a pet or vehicle, one piece at a time, since each may raise the
 * level on which the next one's gain depends. The starting experience stays as it was and the gain
 * is kept apart; exp and level are derived from both on each call.
 */
#include "state/companions/CompanionGrowth.h"

#include <algorithm>
#include <limits>

#include "core/math/CappedSum.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "state/companions/CompanionMeal.h"

namespace game {

// Clamped before the cast, because a double outside the range of int32_t has no defined
// conversion.
static int32_t capped(double value) {
    return static_cast<int32_t>(std::clamp<double>(value, 0, std::numeric_limits<int32_t>::max()));
}

void CompanionGrowth::eat(const ItemData& food, int32_t count) {
    if (!CompanionMeal::isFood(food)) return;
    const auto& levels = Data::LoadedTable<LevelTable>();
    for (; count > 0; --count) {
        const int32_t now = level();
        const auto basis = static_cast<float>(levels.GetReqExp(curve_, now, grade_));
        const int32_t gain = capped(food.exp.calc(basis));
        if (gain == 0) return;
        if (now >= levels.GetMaxLevel(curve_)) { // all others bring the same
            // With 10 gained, 5 a piece and 3 pieces left, this gives 25 at once.
            gained_ = capped(gained_ + double{1} * gain * count);
            return;
        }
        gained_ = cappedSum(gained_, gain);
    }
}

int32_t CompanionGrowth::exp() const {
    return cappedSum(before_, gained_);
}
int32_t CompanionGrowth::level() const {
    return Data::LoadedTable<LevelTable>().GetLevel(curve_, exp(), grade_);
}
bool CompanionGrowth::isGrownUp() const {
    return level() >= Data::LoadedTable<LevelTable>().GetMaxLevel(curve_);
}

} // namespace game
