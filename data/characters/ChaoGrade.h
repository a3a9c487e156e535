#pragma once

#include "core/generic/Enum.h"

namespace game {

// How chaotic a character is who killed others. From Step_2 on the guards of fields attack it.
GAME_ENUM(ChaoGrade, None, Step_1, Step_2, Step_3, Step_4, Step_5)

} // namespace game
