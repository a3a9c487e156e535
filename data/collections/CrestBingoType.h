#pragma once

#include "core/generic/Enum.h"

namespace game {

// The lines of the crest board. Max is their number, None stands for all of them.
GAME_ENUM(CrestBingoType, Vertical, Horizontal, Diagonal, Max, None)

} // namespace game
