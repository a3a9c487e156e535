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

    static uint32_t beginOfFights(int32_t number); // USec, in that season
    static uint32_t endOfFights(int32_t number);

    // Whether a fight that begins now is one of it: who fights has set out before.
    bool counts() const;

    // The guilds that have fought in this season, the best first.
    std::vector<std::shared_ptr<Guild>> ranking(GameServer& server) const;
    uint32_t rankOf(GameServer& server, const Guild& guild) const; // from 1; 0 for one that has not
    // Call it when a guild ends. It keeps its place when somebody has left it with a right to its reward, and
    // after the fights always: else all others would come up, to a reward that its members have had.
    static void keepPlace(GameServer& server, const Guild& guild);

    // Gives both guilds the points of a battle that one of them has won, or none. False when they have had
    // those of today.
    static bool count(GameServer& server, Guild& first, Guild& second, int32_t winTeamFlag,
                      const std::vector<uint64_t>& players);
};

} // namespace game
