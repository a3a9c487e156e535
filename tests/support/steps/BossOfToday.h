#pragma once

#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "messages/rooms/DungeonQueue.h"

namespace game {

// Opens a room for those who want to fight him.
inline NetMsg::DungeonRoomCreate bossOfToday() {
    NetMsg::DungeonRoomCreate create;
    create.dungeonId = Data::FieldTable()->GetBossDungeonOfDayOfWeek(TimeUtil::getGameDayOfWeek())->id;
    return create;
}

} // namespace game
