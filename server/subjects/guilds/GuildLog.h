#pragma once

#include <cstdint>
#include <string_view>

namespace game {

class GameServer;
class Player;
struct Guild;

// Logs what somebody has done to a member of a guild, for operators whom that one asks: the deed "is sent
// away from" reads "Bob is sent away from the guild Owls, by Ann". Null for what has happened by itself.
void logGuildDeed(GameServer& server, const Guild& guild, uint64_t teamId, std::string_view deed,
                  const Player* by);

} // namespace game
