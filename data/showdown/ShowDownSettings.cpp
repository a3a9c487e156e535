/*
 * Supplies the default buffs of drop boxes, answers when a box appears and which buff it gives,
 * and syncs the settings. The lookups read the lists as they are now, whether default or loaded.
 */
#include "data/showdown/ShowDownSettings.h"

#include <limits>

#include "core/random/MersenneTwister.h"
#include "sync/ISynchronizer.h"

namespace game {

// Two buffs of 3 points for 30 seconds, one for moving and one for attacking.
std::vector<DropBoxBuff> ShowDownSettings::defaultBuffs() {
    const auto buff = [](MonsterStateType state, MonsterAbilityType ability) {
        return DropBoxBuff{state, {{ability, Amount::Point(3)}}, 30};
    };
    return {buff(MonsterStateType::DropBoxMoveSpeed, MonsterAbilityType::MoveSpeed),
            buff(MonsterStateType::DropBoxAttackSpeed, MonsterAbilityType::AttackSpeed)};
}

float ShowDownSettings::GetDropBoxTime(int32_t idx) const {
    // With the default times 30, 60 and 90, index 2 gives 90, while 3 and -1 give the largest
    // float.
    const bool exists = idx >= 0 && idx < std::ssize(dropBoxTimes);
    return exists ? dropBoxTimes[idx] : std::numeric_limits<float>::max();
}

const DropBoxBuff* ShowDownSettings::pickDropBoxBuff() const {
    if (dropBoxBuffs.empty()) return nullptr;
    // The upper end is exclusive, so two buffs draw 0 or 1. The pointer leads into dropBoxBuffs
    // and is valid only until that list changes.
    return &dropBoxBuffs[MersenneTwister::Range(0, static_cast<int32_t>(dropBoxBuffs.size()))];
}

void ShowDownSettings::doSync(ISynchronizer& s) {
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
