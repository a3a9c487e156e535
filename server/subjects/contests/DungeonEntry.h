#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "server/subjects/contests/DungeonRooms.h"

namespace game {

class FieldData;
class GameServer;
class Player;

// Who may come to the dungeons for which parties gather.
namespace DungeonEntry {

const FieldData& dungeonOf(const std::string& id); // refuses the request for any other field
bool isShowDown(const std::string& id);
// Refuses a player who may not enter this dungeon now.
void need(const Player& player, const std::string& dungeonId, int32_t difficulty);
// Whether the leader has the ticket that a chaos dungeon takes. He pays for the whole party.
bool hasOpened(const Player& leader, const FieldData& dungeon);

bool isFull(const DungeonRooms::Room& room);
bool hasPlaceFor(const Player& player, const DungeonRooms::Room& room);
// What keeps the player from going there now: a key of "errormsgs", empty for nothing.
std::string whyNot(const Player& player, const DungeonRooms::Room& room);
bool canGo(const Player* player, const DungeonRooms::Room& room); // null for who no longer plays
bool canAllGo(GameServer& server, const DungeonRooms::Room& room);

// Whether the room is for the battle for the flag: two guilds meet there, each with half of the places.
bool isForFlag(const DungeonRooms::Room& room);
// Counts the room's members by their guilds.
std::map<uint64_t, int32_t> guildsIn(GameServer& server, const DungeonRooms::Room& room);

} // namespace DungeonEntry
} // namespace game
