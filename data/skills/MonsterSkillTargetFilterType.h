#pragma once

#include "core/generic/Enum.h"

namespace game {

// Which of the units in reach a skill leaves out.
GAME_ENUM(MonsterSkillTargetFilterType, None, FemaleOnly, MaleOnly)

} // namespace game
