#pragma once

#include <array>

#include "tests/support/TestPlayer.h"

namespace game {

// His character as his client has it, and as the server does: what a test gives to one of them alone, the
// other would not believe.
inline std::array<TeamInfo*, 2> bothSides(const TestPlayer& player) {
    return {player.team.get(), &player.theirs()};
}

} // namespace game
