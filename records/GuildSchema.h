#pragma once

#include "core/generic/Enum.h"

namespace game {

// The row of one guild.
class GuildSchema {
public:
    // Grades compare by their numbers.
    GAME_NESTED_ENUM(MemberType, None, Waiting, Member, Elder, Master_Old, SubMaster = 9, Master,
                     Rejected = 999)
};

} // namespace game
