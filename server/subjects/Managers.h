#pragma once

#include "server/State.h"
#include "sync/ISynchronizer.h"

namespace game {

// Accounts of those who run the game. Nobody becomes one by a request.
struct Manager {
    bool isManager = false;
    void sync(ISynchronizer& s) { s.sync("isManager", isManager); }
};
inline const AccountState<Manager> managers("managers");

} // namespace game
