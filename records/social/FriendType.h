#pragma once

#include "core/generic/Enum.h"

namespace game {

// How one character is related to another.
GAME_ENUM(FriendType, None, Requesting, Requested, Friend, Lover, Married, Parent, Child, Guild, Block)

// Who ended a friendship, or that its request was taken back.
GAME_ENUM(FriendEventType, None, Me, Other, Cancel)

} // namespace game
