#pragma once

#include "battle/monsters/Monster.h"
#include "data/combat/DamageInfo.h"

namespace game {

// Kills a unit by one blow that nobody survives.
inline void strikeDead(Monster& unit, Monster& by) {
    DamageInfo blow(AttributeType::System, 1e9f, false, false);
    unit.takeDamage(&by, blow, false, true);
}
inline void strikeDead(Monster& unit) { // by nobody else
    strikeDead(unit, unit);
}

} // namespace game
