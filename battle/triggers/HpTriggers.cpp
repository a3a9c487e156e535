/*
 * Compares the unit's health ratio with limits from the skill's row and announces the skill when
 * the condition fits.
 */
#include "battle/triggers/HpTriggers.h"

#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"

namespace game {

bool HpTrigger::isInside(const Monster& unit) const {
    const float ratio = unit.getCurHpRatio();
    // Both limits are exclusive: with the defaults 0 and 1, a ratio of exactly 1 is outside.
    return minCondition_ < ratio && ratio < maxCondition_;
}

void HpTrigger::update(Monster& unit, float) {
    if (isInside(unit) && isReady()) announce(&unit);
}

void HpTriggerOnOff::update(Monster& unit, float) {
    const bool inside = isInside(unit);
    // Silent while the skill's state already matches.
    if (inside != skill().isActivated()) announce(&unit, inside);
}

void LowHpOrDeadTrigger::update(Monster& unit, float) {
    if (unit.getCurHpRatio() < hpRateLimit_ && isReady()) announce(&unit);
}

} // namespace game
