#pragma once

#include "core/generic/Enum.h"

namespace game {

// What two units of a battle are to each other.
GAME_ENUM(Relation, Neutral, Friend, Enemy)

} // namespace game
