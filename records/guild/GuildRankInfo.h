#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

// A guild's place in a ranking.
struct GuildRankInfo {
    Text guildName;
    int32_t score = 0;
};

} // namespace game
