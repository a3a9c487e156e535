#pragma once

#include <algorithm>

#include "server/Pace.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "state/TeamInfo.h"

namespace game {

// Accounts cost nothing: a program may make thousands, to send others what each has at first. So a character
// gives nothing away that comes by itself until it has played for an hour or so.
inline bool isBeginner(const TeamInfo& team) {
    constexpr int32_t level = 5;
    return team.level() < level;
}
inline bool hasPlayed(const Account& account) { // with any character
    return !std::ranges::all_of(account.teams, [](const auto& team) { return isBeginner(*team); });
}

// All characters are kept, and a program would fill the disk with them within hours. So there are so many new
// ones in an hour, of those who have not played yet. Who comes then is on trial: else a program would keep
// out all newcomers.
inline const SharedState<Pace> newBeginners("newbeginners");
constexpr std::size_t mostNewBeginners = 3000;

// Call it when somebody has begun to play or to pay: his account is kept from now on. False for who is still
// on trial. A talk or two are enough to begin, and a program would come so far with each, so there are only
// as many of these in an hour. Whoever is no beginner any more is kept in any case.
inline const SharedState<Pace> endedTrials("endedtrials");
inline bool endTrial(const Player& player) {
    bool& isOnTrial = player.account->isOnTrial;
    if (isOnTrial) isOnTrial = !endedTrials.of(player).allows(mostNewBeginners, 3600);
    return !isOnTrial;
}

} // namespace game
