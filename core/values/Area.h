#pragma once

#include "core/generic/Enum.h"

namespace game {

// The shape of the ground that something reaches.
struct Area {
    GAME_NESTED_ENUM(AreaType, All, Circle, Line)

    AreaType areatype = AreaType::All;
    float radius = 0;
};

} // namespace game
