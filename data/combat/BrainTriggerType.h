#pragma once

#include "core/generic/Enum.h"

namespace game {

// What makes a unit without a player choose a skill.
GAME_ENUM(BrainTriggerType, None, HPisUnder)

} // namespace game
