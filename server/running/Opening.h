#pragma once

namespace game {

class GameServer;

// Opens the accounts before anybody comes, and reads the live events: what is wrong with them is in the log
// when the server starts. Throws when another server has the accounts. A player's own one does without it,
// since his client has no tables yet.
void openAtOnce(GameServer& server);

} // namespace game
