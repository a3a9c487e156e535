#pragma once

#include <string>

#include "messages/rooms/DungeonQueue.h"

namespace game {

// Shows the room to a player who has asked for a place where others gather for that dungeon, or tells him why
// he has none.
void showRoom(const NetMsg::DungeonQueue_Enqueue::Result& answer, const std::string& dungeonId);

} // namespace game
