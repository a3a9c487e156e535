#pragma once

#include "core/generic/Enum.h"

namespace game {

// The kind of armour that a character class wears.
GAME_ENUM(ArmorType, None, Cloth, Leather, Plate)

} // namespace game
