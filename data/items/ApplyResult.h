#pragma once

#include "core/generic/Enum.h"

namespace game {

// Whether a character may wear an item, and why not.
GAME_ENUM(ApplyResult, Success, Err_NeedMoreLevel, Err_NoShieldCharacter, Err_RaceType, Err_WeaponType,
          Err_NotEquip, Err_NeedLowerLevel)

} // namespace game
