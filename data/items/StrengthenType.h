#pragma once

#include "core/generic/Enum.h"

namespace game {

// A family of equipment that strengthen stones serve.
GAME_ENUM(StrengthenType, None, Weapon, Cloth, Accessory, CashAccessory)

} // namespace game
