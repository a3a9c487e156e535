#pragma once

namespace game {

class GameServer;
class MachineSleep;

// Call it when the machine has slept for so many seconds. After a long sleep all connections are closed, and
// what players have paid for battles comes back, as when the server ends.
void wakeUp(GameServer& server, double slept);

// Runs the next frame, so many seconds after the last one. When the program has stood still meanwhile, as one
// that was stopped or waits for memory, it does the same as after a sleep.
void goOn(GameServer& server, double seconds);

// The same for a player with a server of his own, who would lose his dungeon with the connection. Instead the
// game's clock is late by the time of the sleep until he has left the dungeon. Call it before each frame.
void wakeUpAlone(GameServer& own, MachineSleep& sleep);

} // namespace game
