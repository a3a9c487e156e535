#pragma once

#include "state/TeamInfo.h"

namespace game {

// Accounts cost nothing: a program may make thousands, to send others what each has at first. So a character
// gives nothing away that comes by itself until it has played for an hour or so.
inline bool isBeginner(const TeamInfo& team) {
    constexpr int32_t level = 5;
    return team.level() < level;
}

} // namespace game
