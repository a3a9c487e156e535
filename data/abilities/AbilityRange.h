#pragma once

#include "core/json/JsonMembers.h"
#include "data/abilities/MonsterAbilityType.h"

namespace game {

class ISynchronizer;

// The range over which an ability is shown, as a bar or the like.
class AbilityRange {
public:
    MonsterAbilityType type{};
    float min = 0;
    float max = 9999;
    JSON_MEMBERS(type, min, max)

    // The place of a value in the range, from 0 to 1.
    float calcRate(float value) const;

    void sync(ISynchronizer& s);
};

} // namespace game
