#pragma once

#include "core/generic/Enum.h"

namespace game {

// Whether a character can take a reward, and what it has no room for or has already.
GAME_ENUM(ApplyRewardResult, Success, InventoryFull, PetFull, VehicleFull, MaxInventorySize,
          AlreadyHasContents, MaxWarehouseSize, NotExist)

} // namespace game
