#pragma once

#include "messages/dungeons/DungeonResult.h"

namespace game::NetMsg {

// The battle begins in a dungeon room, see messages/rooms/.
class BossDungeon_Result : public DungeonResult {};

} // namespace game::NetMsg
