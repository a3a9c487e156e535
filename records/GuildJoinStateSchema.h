#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "records/GuildSchema.h"

namespace game {

// A character's membership of a guild.
class GuildJoinStateSchema {
public:
    uint64_t guildId = 0;
    Text guildName;
    uint64_t mark = 0;
    int32_t memberType = 0; // a GuildSchema::MemberType

    // Whether there is a membership, of at least that grade.
    static bool hasJoinedGuild(const GuildJoinStateSchema* state, GuildSchema::MemberType member) {
        return state && state->memberType >= static_cast<int32_t>(member);
    }
};

} // namespace game
