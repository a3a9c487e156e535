#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "messages/guildbattles/GuildPvPSeasonPhase.h"
#include "server/subjects/guilds/Guilds.h"

namespace game {

// Guilds carry off each other's flags on one day of the week. Then the season closes for some minutes, and
// its ranks bring their rewards until the next one begins.
struct FlagSeason {
    int32_t number;
    GuildPvPSeasonPhase phase;
    uint32_t phaseEndSec; // USec

    static FlagSeason now();

    // Whether a fight that begins now is one of it: who fights has set out before.
    bool counts() const;

    // Those that have fought in it, the best first.
    std::vector<std::shared_ptr<Guild>> ranking(GameServer& server) const;
    uint32_t rankOf(GameServer& server, const Guild& guild) const; // from 1; 0 for one that has not

    // One of them has won, or none: each gets its points.
    static void count(GameServer& server, Guild& first, Guild& second, int32_t winTeamFlag,
                      const std::vector<uint64_t>& players);
};

} // namespace game
