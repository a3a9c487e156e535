#pragma once

#include "core/generic/Enum.h"

namespace game {

// What a character is in a guild. Grades compare by their numbers.
GAME_ENUM(GuildMemberType, None, Waiting, Member, Elder, Master_Old, SubMaster = 9, Master, Rejected = 999)

} // namespace game
