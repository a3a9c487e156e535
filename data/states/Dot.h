#pragma once

#include <cstdint>

#include "core/effects/EffectPath.h"
#include "data/abilities/AttributeType.h"

namespace game {

// Damage, or a heal, that a unit takes over time.
class Dot {
public:
    uint64_t attackerId = 0; // the unit that it comes from
    int32_t attackerLv = 0;
    AttributeType attr = AttributeType::None; // Heal for a heal
    float dmg = 0;                            // of each tick
    float interval = 0;                       // seconds from tick to tick
    int32_t count = 0;                        // ticks left
    EffectPath effectPath;                    // shown on the unit
    float elapsed = 0;                        // seconds since the last tick

    void sync(ISynchronizer& s);
};

} // namespace game
