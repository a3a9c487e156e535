#pragma once

namespace game {

class GameServer;

// The machine has slept for so many seconds. When that was long, all lines end, as nobody has played
// meanwhile. What was paid for battles comes back, as it does when the server ends.
void wakeUp(GameServer& server, double slept);

} // namespace game
