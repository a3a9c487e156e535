#pragma once

namespace game {

class GameServer;

// A copy of the accounts for each of the last days on which the server ran, made while people play.
// docs/operating.md says how one is put back.
namespace Backups {

// Makes the copy of today before anything else happens, when none was made yesterday or the last server has
// ended a day ago. By a clock that is ahead events end and letters run out in the first frame: operators put
// this copy back when they have set it.
void copyAfterRest(GameServer& server);

} // namespace Backups
} // namespace game
