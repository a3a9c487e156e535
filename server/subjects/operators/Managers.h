#pragma once

#include "server/Answers.h"
#include "server/State.h"

namespace game {

// Whether an account is a game master's, who may cheat. Whoever runs the server says so while it runs.
inline const AccountState<bool> managers("managers");
// The server runs for developers, who all may: an option of its start.
inline bool isForDevelopers = false;

inline bool mayCheat(const Player& player) {
    return isForDevelopers || managers.of(player);
}
inline void needCheats(const Player& player) {
    require(mayCheat(player), "command.unknown");
}

} // namespace game
