#pragma once

#include "core/generic/Enum.h"

namespace game {

// The phases of a season that takes some time to close.
GAME_ENUM(GuildPvPSeasonPhase, InBattle, Closing, OffSeason)

} // namespace game
