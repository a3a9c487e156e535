#pragma once

#include "core/generic/Enum.h"

namespace game {

// The bits of an item's flag word. An item has its own word, and its type one that holds for all items of it.
GAME_ENUM(ItemFlag, None, Broken = 1 << 1, Belong = 1 << 2, InitialCostume = 1 << 3, NoSell = 1 << 4,
          NoTrade = 1 << 5, NoImprint = 1 << 6, Unidentified = 1 << 7, Locked = 1 << 8, HideCostume = 1 << 9,
          NoStrengthen = 1 << 10, NoInherit = 1 << 11, NoStorage = 1 << 12, NoWrapping = 1 << 13,
          Gotcha = 1 << 14, NoFilter = 1 << 15)

} // namespace game
