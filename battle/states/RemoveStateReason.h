#pragma once

#include "core/generic/Enum.h"

namespace game {

// Why a unit loses its states. Some reasons come together.
GAME_ENUM(RemoveStateReason, None, Revive, BattleEnd, Death = 4, PkDeath = 8)

constexpr RemoveStateReason operator|(RemoveStateReason a, RemoveStateReason b) {
    return RemoveStateReason{static_cast<int32_t>(a) | static_cast<int32_t>(b)};
}
// Whether they have a reason in common.
constexpr bool operator&(RemoveStateReason a, RemoveStateReason b) {
    return (static_cast<int32_t>(a) & static_cast<int32_t>(b)) != 0;
}

} // namespace game
