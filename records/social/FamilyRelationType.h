#pragma once

#include "core/generic/Enum.h"

namespace game {

// What another character is to the player.
GAME_ENUM(FamilyRelationType, NONE, PARENT = 101, ME = 103, SPOUSE, SIBLING, CHILD = 107)

} // namespace game
