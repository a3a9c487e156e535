#pragma once

#include "core/generic/Enum.h"

namespace game {

// How an item's tier is drawn: by an ordinary identification, with a high-class ticket, or once more.
GAME_ENUM(IdentifyType, Normal, Boost, Reidentify)

} // namespace game
