#pragma once

#include "core/generic/Enum.h"

namespace game {

// How one character is related to another.
GAME_ENUM(FriendType, None, Requesting, Requested, Friend, Lover, Married, Parent, Child, Guild, Block)

} // namespace game
