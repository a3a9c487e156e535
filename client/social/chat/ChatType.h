#pragma once

#include "core/generic/Enum.h"

namespace game {

// Who reads a line of chat. System lines are for all of them. Friend and Pvp have no lines of players: what
// is sent there is public.
GAME_ENUM(ChatType, System = -1, Public, Guild, Party, Friend, World, Global, Whisper, WaitingRoom, Pvp,
          Family, GuildUnion)

} // namespace game
