#pragma once

#include <cstdint>

#include "engine/objects/Component.h"

namespace game {

// A unit that fights, as players see it: its object stands where the unit does.
class Combatant : public Component {
public:
    uint64_t uid = 0; // the unit's in the battle; of a character also its team id

    COMPONENT
};

} // namespace game
