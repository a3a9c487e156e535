#pragma once

#include "core/generic/Enum.h"

namespace game {

// What can be taken apart for its materials.
GAME_ENUM(ExtractType, Item, Costume, Pet, Vehicle, Equipment)

} // namespace game
