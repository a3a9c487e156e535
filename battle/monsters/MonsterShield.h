/*
 * Keeps the type and the remaining hp of one shield; two shields are equal only if both match
 * exactly.
 */
#pragma once

#include "data/combat/AttributeType.h"
#include "data/combat/ShieldType.h"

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
