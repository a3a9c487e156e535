/*
 * Works out what a player earns in a battle from two rows of one table: the row of the rank gives
 * the points, the row of the player count gives the rate.
 */
#include "data/modes/ShowDownSingleBattleRewardTable.h"

#include <cmath>

#include "core/math/ToInteger.h"
#include "sync/ISynchronizer.h"

namespace game {

void ShowDownSingleBattleRewardData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("topaz", topaz);
    s.sync("gold", gold);
    s.sync("skylight", skylight);
    s.sync("rate", rate);
}

void ShowDownSingleBattleRewardTable::GetBattleRewards(int32_t position, int32_t membersCount, int32_t& topaz,
                                                       int32_t& gold, int32_t& skylight) const {
    // Stands in for a missing row with zeros. It lives only as long as this call, so references to
    // it must not leave.
    const ShowDownSingleBattleRewardData none;
    const auto rowOf = [&](int32_t id) -> const ShowDownSingleBattleRewardData& {
        const ShowDownSingleBattleRewardData* const row = Get(id);
        return row ? *row : none;
    };
    const ShowDownSingleBattleRewardData& base = rowOf(position);
    const float rate = rowOf(membersCount).rate;
    const auto reward = [&](int32_t points) {
        // Rounds fractions up: 10 points at a rate of 0.25 make 2.5 and so 3.
        return toInteger<int32_t>(std::ceil(rate * static_cast<float>(points)));
    };
    topaz = reward(base.topaz);
    gold = reward(base.gold);
    skylight = reward(base.skylight);
}

} // namespace game
