/*
 * Supplies the drop boxes of a battle, with their times and buffs, and hands the shared rules to a
 * synchronizer. Derived tables call doSync from their own, so a field added here reaches them too.
 */
#include "data/modes/ShowDownRules.h"

#include <limits>

#include "core/containers/RandomPicks.h"
#include "core/random/MersenneTwister.h"
#include "sync/ISynchronizer.h"

namespace game {

void DropBoxBuff::sync(ISynchronizer& s) {
    s.syncenum("stateType", stateType);
    s.sync("units", units);
    s.sync("duration", duration);
}

// Two buffs of 3 points for 30 seconds each, one for moving and one for attacking. They stand
// until loaded data replaces them.
std::vector<DropBoxBuff> ShowDownRules::defaultBuffs() {
    const auto buff = [](MonsterStateType state, MonsterAbilityType ability) {
        return DropBoxBuff{state, {{ability, Amount::Point(3)}}, 30};
    };
    return {buff(MonsterStateType::DropBoxMoveSpeed, MonsterAbilityType::MoveSpeed),
            buff(MonsterStateType::DropBoxAttackSpeed, MonsterAbilityType::AttackSpeed)};
}

float ShowDownRules::GetDropBoxTime(int32_t idx) const {
    // With the times 30, 60 and 90, number 2 gives 90, while 3 and -1 give the largest float.
    const bool isIndex = idx >= 0 && static_cast<std::size_t>(idx) < dropBoxTimes.size();
    return isIndex ? dropBoxTimes[idx] : std::numeric_limits<float>::max();
}

const DropBoxBuff* ShowDownRules::pickDropBoxBuff() const {
    // An empty list has nothing to draw. The draw uses the shared generator and so advances it for
    // its other users.
    return dropBoxBuffs.empty() ? nullptr
                                : &ContainerExtention::Pick(dropBoxBuffs, MersenneTwister::instance);
}

void ShowDownRules::doSync(ISynchronizer& s) {
    s.sync("stormTime", stormTime);
    s.sync("StormRadius", StormRadius);
    s.sync("stormReduceSpeed", StormReduceSpeed);
    s.sync("StormDamageInterval", StormDamageInterval);
    s.sync("stormDamageIncMaxTime", stormDamageIncMaxTime);
    s.sync("stormDamageRate_Min", stormDamageRate_Min);
    s.sync("stormDamageRate_Max", stormDamageRate_Max);
    s.sync("stormDamageFixed_Min", stormDamageFixed_Min);
    s.sync("stormDamageFixed_Max", stormDamageFixed_Max);
    s.sync("dropBoxTimes", dropBoxTimes);
    s.sync("dropBoxBuffs", dropBoxBuffs);
}

} // namespace game
