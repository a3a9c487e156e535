#pragma once

#include <set>
#include <string>

#include "server/State.h"

namespace game {

// The data tables with which a server plays. Whoever has others would read prices that are not asked.
struct TablesInForce {
    std::string hash;              // empty for a player's own server
    std::set<std::string> patched; // of the files after each patch since: players may have downloaded them
};
inline const SharedState<TablesInForce> tablesInForce("tablesinforce");

} // namespace game
