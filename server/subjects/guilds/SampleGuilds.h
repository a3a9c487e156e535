#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace game {

class GameServer;
class TeamInfo;
struct Guild;

// The guilds that are there before players have founded any. Their people never play.
namespace SampleGuilds {

std::vector<std::shared_ptr<Guild>> create();
bool decidesFor(const Guild& guild); // it is one of them
// A member of these guilds, always the same for an id, or any other character. Null for none.
std::shared_ptr<TeamInfo> character(GameServer& server, uint64_t teamId);

} // namespace SampleGuilds
} // namespace game
