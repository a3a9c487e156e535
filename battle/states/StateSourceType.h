#pragma once

#include "core/generic/Enum.h"

namespace game {

// Where a state comes from. Legacy ones are those that the server imposes by their type alone.
GAME_ENUM(StateSourceType, ItemSkill, Skill, Legacy)

} // namespace game
