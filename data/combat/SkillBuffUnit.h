#pragma once

#include "core/values/Amount.h"
#include "data/combat/MonsterAbilityType.h"

namespace game {

// One ability change of a buff.
class SkillBuffUnit {
public:
    MonsterAbilityType abilityType = MonsterAbilityType::None;
    Amount amount;

    void sync(ISynchronizer& s);
};

} // namespace game
