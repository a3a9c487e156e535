#pragma once

#include "core/generic/Enum.h"

namespace game {

// What became of an item that was to be strengthened. A damaged one may be broken. Max is only the bound.
GAME_ENUM(ItemStrengthenResult, Success, Failed, Downgraded, Destroyed, Damaged, Max)

} // namespace game
