#pragma once

#include "core/generic/Enum.h"

namespace game {

// What a purchase gives.
GAME_ENUM(StoreCategory, Point, Item, Reward, Vehicle, Pet, Guild, ContentOpen, CraftRecipe, ChangeTeamName,
          SystemSupport, ChangeClass)

} // namespace game
