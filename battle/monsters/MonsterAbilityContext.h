#pragma once

#include <cstdint>

#include "core/generic/ArrayByEnum.h"
#include "data/abilities/AttributeType.h"
#include "data/abilities/MonsterAbilityType.h"

namespace game {

// The abilities that one fighting unit has at the moment.
class MonsterAbilityContext {
public:
    explicit MonsterAbilityContext(int32_t level) : level_(level) {}

    // 0 for None.
    float getAbility(MonsterAbilityType type) const;
    void setAbility(MonsterAbilityType type, float value) { abilities_.SetValue(type, value); }

    // The attack with an attribute; 0 for those that cannot attack.
    float getAttackPower(AttributeType attr) const;
    float getMaxHp() const; // never 0
    int32_t getLevel() const { return level_; }
    float getTenacitySum() const;

private:
    int32_t level_;
    ArrayByEnum<MonsterAbilityType, float> abilities_;
};

} // namespace game
