#pragma once

#include "data/guild/GuildMemberType.h"

namespace game {

// The row of one guild.
class GuildSchema {
public:
    using MemberType = GuildMemberType;
};

} // namespace game
