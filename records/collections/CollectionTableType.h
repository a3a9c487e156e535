#pragma once

#include "core/generic/Enum.h"

namespace game {

// The kinds of what characters collect, by the first id of each.
GAME_ENUM(CollectionTableType, Collection, BrekStone = 1000000, Crest = 5000000)

} // namespace game
