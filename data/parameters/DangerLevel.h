#pragma once

#include "core/generic/Enum.h"

namespace game {

// How a dungeon's recommended battle power compares with the character's own.
GAME_ENUM(DangerLevel, VeryEasy, Easy, Normal, Hard, VeryHard)

} // namespace game
