#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <utility>

#include "messages/rooms/DungeonQueue.h"
#include "server/subjects/contests/DungeonRooms.h"

namespace game {

class GameServer;
class NetMsgResult;
class Player;

// Who is in a room for a dungeon: how they come, hear of each other, and leave.
namespace DungeonParty {

constexpr float noticeSeconds = 5; // from the start to the way there

// The player's room, with its id. Refuses a player who is in none, or who does not lead it.
std::pair<const uint64_t, DungeonRooms::Room>& of(const Player& player);
std::pair<const uint64_t, DungeonRooms::Room>& ledBy(const Player& player);

void open(Player& player, const std::string& dungeonId, int32_t difficulty,
          NetMsg::DungeonQueue_Enqueue::Result& reply);
// Adds the player to the room, which may begin by itself once it is full. Call it again when a member comes
// back from a battle: his client has forgotten the others.
void join(Player& player, uint64_t id, NetMsg::DungeonQueue_Enqueue::Result& reply);
void leave(GameServer& server, uint64_t teamId);

// Makes room where two guilds meet for the flag: strangers lose their places to guests whom the leader has
// invited against his guild.
void makeRoomFor(const Player& guest, DungeonRooms::Room& room);

// Whether its members have waited for more than a minute for who leads it: he may have gone for a meal.
bool isIdle(const DungeonRooms::Room& room);

void tell(GameServer& server, const DungeonRooms::Room& room, const NetMsgResult& message,
          uint64_t except = 0);
void tellSentAway(Player& player);

// Tells each who cannot go there now what keeps him. The others wait for him.
void tellWhatKeeps(GameServer& server, const DungeonRooms::Room& room);
void begin(GameServer& server, uint64_t id, DungeonRooms::Room& room);
// Call it when a room may have become one that begins by itself.
void beginIfFull(GameServer& server, uint64_t id, DungeonRooms::Room& room);
void cancel(GameServer& server, DungeonRooms::Room& room);
// Call it when members keep the others from going. A leader is not counted: he can only blame himself.
void countDelays(GameServer& server, DungeonRooms::Room& room, const std::function<bool(uint64_t)>& comes);

} // namespace DungeonParty
} // namespace game
