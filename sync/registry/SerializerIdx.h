#pragma once

#include "core/generic/Enum.h"

namespace game {

// The kinds of frames. Nothing is sent as DBQuery or DataSet.
GAME_ENUM(SerializerIdx, NetMsg, Schema, DBQuery, BattleParam, DataSet, FieldData)

} // namespace game
