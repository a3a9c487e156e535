#pragma once

#include <cstdint>

namespace game::HandGameProgress {

// Which numbers of a player's row in a game of rock, paper, scissors are what.
enum Position : int32_t {
    Tries, // on that game day
    Day,
    Wins,   // 1: he has won, and not yet taken the reward. The client leaves it alone
    LastTry // how the last one has ended, for who did not hear it: Lost, Drawn or 0
};

constexpr int32_t Lost = 1, Drawn = 2;

} // namespace game::HandGameProgress
