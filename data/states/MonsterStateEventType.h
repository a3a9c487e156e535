#pragma once

#include "core/generic/Enum.h"

namespace game {

// What a state counts to know when it ends: nothing but time, the attacks of its holder or those on it.
GAME_ENUM(MonsterStateEventType, None, OnTime = None, OnAttack, OnBeAttacked)

} // namespace game
