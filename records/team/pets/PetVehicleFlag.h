#pragma once

#include "core/generic/Enum.h"

namespace game {

// The bits of the flag word of a pet or vehicle.
GAME_ENUM(PetVehicleFlag, Locked = 2, Rebought = 4)

} // namespace game
