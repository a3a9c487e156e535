#pragma once

#include "core/generic/Enum.h"

namespace game {

// How a duel has ended for one side.
GAME_ENUM(ArenaResult, Win, Lose, Draw)

} // namespace game
