#pragma once

#include "core/generic/Enum.h"

namespace game {

// The jobs in which characters gather and craft.
GAME_ENUM(JobType, None, Mining, Miner = Mining, Fishing, Herbalism, Blacksmithing, Tailoring, Alchemy,
          Assistant, Jewelcrafting, Leatherworking, Costume, Event)

} // namespace game
