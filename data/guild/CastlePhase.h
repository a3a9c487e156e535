#pragma once

#include "core/generic/Enum.h"

namespace game {

// The weekly cycle of the castle siege: guilds bid for a place, prepare and fight, then the result stands.
GAME_ENUM(CastlePhase, Bid, Prepare, Battle, Result)

} // namespace game
