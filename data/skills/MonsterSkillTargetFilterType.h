#pragma once

#include "core/generic/Enum.h"

namespace game {

// The sex for which a skill is meant. Rows name it, but no unit is left out for it.
GAME_ENUM(MonsterSkillTargetFilterType, None, FemaleOnly, MaleOnly)

} // namespace game
