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
// Makes `next` the master. The old master, if he is still a member, gets the rank `former`.
void crown(GameServer& server, Guild& guild, GuildJoinStateSchema& next, GuildMemberType former,
           const Player* by = nullptr);
// Call it when the master's character is deleted: of the members who still come, the one with the highest
// rank follows, of several the one who has been there for longest. False when there is nobody else.
bool passOn(GameServer& server, Guild& guild);

// Whether a leader has stayed away for so long that other members may take his rank. When the server was off
// for long, his time begins anew: nobody could come.
bool hasStayedAway(GameServer& server, const GuildJoinStateSchema& leader);
// Whether anybody but the master is above this member, and still comes.
bool hasLeaderAbove(GameServer& server, const Guild& guild, const GuildJoinStateSchema& member);

} // namespace GuildRanks
} // namespace game
