#pragma once

#include "server/State.h"

namespace game {

// Whether an account is a game master's, who may cheat. Whoever runs the server says so while it runs.
inline const AccountState<bool> managers("managers");

} // namespace game
