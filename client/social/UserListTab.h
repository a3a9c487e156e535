#pragma once

#include "core/generic/Enum.h"

namespace game {

// The lists of other players.
GAME_ENUM(UserListTab, Family, Propose, Child, Guild, Friend, Request, Block, Recents, NearBy, World)

} // namespace game
