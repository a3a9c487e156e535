#pragma once

#include "core/generic/Enum.h"

namespace game {

// What an operation does to its target besides damage, healing and states.
GAME_ENUM(SpecialEffectType, None, RemoveShield, RemoveGoodBufs, RemoveBadBufs, ConvertHpToMp,
          ReduceDebuffTime, RemoveAllDotDmg, Taunt, RemoveAbnormal)

} // namespace game
