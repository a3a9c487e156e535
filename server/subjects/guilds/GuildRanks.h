#pragma once

#include <cstdint>

#include "data/guild/GuildMemberType.h"

namespace game {

class GameServer;
class GuildJoinStateSchema;
class Player;
struct Guild;

// Who leads a guild, and who helps him. All members hear of a change, but for the one who has made it.
namespace GuildRanks {

void set(GameServer& server, const Guild& guild, GuildJoinStateSchema& member, GuildMemberType rank,
         const Player* by = nullptr);
// The guild's master becomes what is given; he may be gone.
void crown(GameServer& server, Guild& guild, GuildJoinStateSchema& next, GuildMemberType former,
           const Player* by = nullptr);
// The master's character ends. The highest of the others follows him, of several the one who has been there
// for longest. False when there is none.
bool passOn(GameServer& server, Guild& guild);

} // namespace GuildRanks
} // namespace game
