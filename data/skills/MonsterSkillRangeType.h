#pragma once

#include "core/generic/Enum.h"

namespace game {

// The shape of the area that a skill hits.
GAME_ENUM(MonsterSkillRangeType, SingleTarget, MultiTargetInCircle, MultiTargetInBox, Arc)

} // namespace game
