/*
 * Describes a shield by the kind of attack it takes and the points it has left, compared by value.
 */
#pragma once

#include "data/abilities/AttributeType.h"
#include "data/states/ShieldType.h"

namespace game {

class ISynchronizer;

// What a shield still absorbs.
class MonsterShield {
public:
    ShieldType shieldType = ShieldType::All;
    float hp = 0;

    bool isDamagedBy(AttributeType attrType) const;

    void sync(ISynchronizer& s);

    bool operator==(const MonsterShield&) const = default;
};

} // namespace game
