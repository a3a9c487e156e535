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

// A program could fill the disk with new accounts within hours. So only so many are saved in an hour before
// anybody has played with them. Those that come on top of these are on trial, and get in as all others do:
// see Account::isOnTrial.
inline const SharedState<Pace> newBeginners("newbeginners");
constexpr std::size_t mostNewBeginners = 3000;

// Call it when somebody has begun to play or to pay: that ends his trial, and his account is saved from now
// on. False when he stays on trial: only so many trials end in an hour, since a program also gets through the
// first talk or two. Whoever is no beginner any more is saved in any case.
inline const SharedState<Pace> endedTrials("endedtrials");
inline bool endTrial(const Player& player) {
    bool& isOnTrial = player.account->isOnTrial;
    if (isOnTrial) isOnTrial = !endedTrials.of(player).allows(mostNewBeginners, 3600);
    return !isOnTrial;
}

} // namespace game
