#pragma once

#include <string>

#include "messages/rooms/DungeonQueue.h"

namespace game {

// For who has asked for a place where players gather for that dungeon: he sees the room, or reads why he has
// none.
void showRoom(const NetMsg::DungeonQueue_Enqueue::Result& answer, const std::string& dungeonId);

} // namespace game
