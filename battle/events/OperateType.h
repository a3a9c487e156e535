#pragma once

#include "core/generic/Enum.h"

namespace game {

// What a unit does to an object of the field, which takes it some time.
GAME_ENUM(OperateType, Harvest, Search, Mine, Fishing, BuildTower, CaptureFlag, CaptureSkyLightTower)

} // namespace game
