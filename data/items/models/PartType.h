#pragma once

#include "core/generic/Enum.h"

namespace game {

// The part of a character's model that a piece of equipment fills.
GAME_ENUM(PartType, None = -1, Head, Face, Body, Hand, Foot, Weapon, Shield, Ring1, Ring2, Glass,
          Mask = Glass, Wing, Weist, FacialAni, HeadAcc, HeadTop, Harvest, Effect1, Effect2)

} // namespace game
