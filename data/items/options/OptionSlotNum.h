#pragma once

#include "core/generic/Enum.h"

namespace game {

// The option-slot grade of an item, which bounds how many options it may hold.
GAME_ENUM(OptionSlotNum, Num1, Num2, Num3, Num4)

} // namespace game
