#pragma once

#include <algorithm>

#include "data/parameters/GuildParameters.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/contests/MissedPrizes.h"
#include "server/subjects/guilds/Guilds.h"

namespace game {

inline int32_t countFreePlaces(const Guild& guild) {
    return GuildLife::rules().GetMaxMemberNum(guild.Level) - guild.getMemberCount();
}

// Whether a guild that anybody may join takes this character now. A program can make any number of beginners,
// so half of the places are for others.
inline bool hasPlaceFor(GameServer& server, const Guild& guild, const TeamInfo& team) {
    const int32_t places = GuildLife::rules().GetMaxMemberNum(guild.Level);
    if (countFreePlaces(guild) <= MissedPrizes::countPlacesKept(server, guild, team.Id())) return false;
    const auto isBeginners = [&](const auto& member) {
        const bool isIn = member->isMember(GuildMemberType::Member);
        const auto other = isIn ? server.accounts.character(member->teamId) : nullptr;
        return other && isBeginner(*other);
    };
    return !isBeginner(team) || std::ranges::count_if(guild.members, isBeginners) < places / 2;
}

} // namespace game
