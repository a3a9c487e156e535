#pragma once

#include <set>
#include <string>

#include "server/State.h"

namespace game {

class GameServer;

// Opens the accounts before anybody comes, and reads the live events: what is wrong with them is in the log
// when the server starts. Throws when another server has the accounts. A player's own one does without it,
// since his client has no tables yet.
void openAtOnce(GameServer& server);

// The data tables with which a server plays. Whoever has others would read prices that are not asked.
struct TablesInForce {
    std::string hash;              // empty for a player's own server
    std::set<std::string> patched; // of the files after each patch since: players may have downloaded them
};
inline const SharedState<TablesInForce> tablesInForce("tablesinforce");

} // namespace game
