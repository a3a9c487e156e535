#pragma once

#include "data/abilities/MonsterAbilityType.h"

namespace game {

class ISynchronizer;

// The five base abilities of a fighting unit, from which all others are derived.
class BaseAbilityValues {
public:
    float Strength = 0;
    float Intelligence = 0;
    float Aggressive = 0;
    float Agility = 0;
    float Stamina = 0;

    // Other abilities than these five read as 0 and are not set.
    float getValue(MonsterAbilityType type) const;
    void setValue(MonsterAbilityType type, float value);

    void Add(const BaseAbilityValues& other);
    void Clear() { *this = {}; }

    void sync(ISynchronizer& s);

    bool operator==(const BaseAbilityValues&) const = default;
};

} // namespace game
