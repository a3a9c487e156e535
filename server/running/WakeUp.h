#pragma once

namespace game {

class GameServer;
class MachineSleep;

// The machine has slept for so many seconds. When that was long, all lines end, as nobody has played
// meanwhile. What was paid for battles comes back, as it does when the server ends.
void wakeUp(GameServer& server, double slept);

// Makes the machine's sleep up for who plays on it alone, with a server of his own. He would lose a dungeon
// with his line: the game's clock is late until he has left it. Call it before each frame.
void wakeUpAlone(GameServer& own, MachineSleep& sleep);

} // namespace game
