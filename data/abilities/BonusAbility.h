#pragma once

#include "data/abilities/MonsterAbilityType.h"

namespace game {

class ISynchronizer;

// Points that a race adds to one ability.
class BonusAbility {
public:
    MonsterAbilityType type = MonsterAbilityType::None;
    float point = 0;

    void sync(ISynchronizer& s);
};

} // namespace game
