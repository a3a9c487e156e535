#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace game {

class CastleBattleBid;
class GameServer;
class TeamInfo;
struct Guild;

// The guilds that are there before players have founded any, as sampledata/cab_table/Guilds.json has them
// when a server first begins. Their people never play.
namespace SampleGuilds {

std::vector<std::shared_ptr<Guild>> create();
std::vector<CastleBattleBid> castleBids(); // theirs for each castle, the highest first
bool decidesFor(const Guild& guild);       // it is one of them
// A member of these guilds, always the same for an id, or any other character, also a rival whom the server
// has led in a contest. Null for none.
std::shared_ptr<TeamInfo> character(GameServer& server, uint64_t teamId);

} // namespace SampleGuilds
} // namespace game
