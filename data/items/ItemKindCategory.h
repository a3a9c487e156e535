#pragma once

#include "core/generic/Enum.h"

namespace game {

// The broad kind of an item.
GAME_ENUM(ItemKindCategory, Equippment, Costume, Consumption, Material)

} // namespace game
