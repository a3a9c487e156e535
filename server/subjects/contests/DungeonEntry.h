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
// Refuses the request of who may not go there now.
void need(const Player& player, const std::string& dungeonId, int32_t difficulty);
// Whoever leads a party into chaos pays for all.
bool hasOpened(const Player& leader, const FieldData& dungeon);

bool isFull(const DungeonRooms::Room& room);
bool hasPlaceFor(const Player& player, const DungeonRooms::Room& room);
bool canGo(const Player* player, const DungeonRooms::Room& room); // null for who no longer plays
bool canAllGo(GameServer& server, const DungeonRooms::Room& room);

// Two guilds meet for the flag, each with half of the places.
bool isForFlag(const DungeonRooms::Room& room);
// How many are of each guild.
std::map<uint64_t, int32_t> guildsIn(GameServer& server, const DungeonRooms::Room& room);

} // namespace DungeonEntry
} // namespace game
