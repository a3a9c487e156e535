#pragma once

#include "core/generic/Enum.h"

namespace game {

// What a trigger of a field waits for.
GAME_ENUM(TriggerType, None, // nothing
          HeroInRange, MonsterNotInRange = 100)

} // namespace game
