#pragma once

#include <functional>

namespace game {

class GameServer;
class MachineSleep;

// Call it when the machine has slept for so many seconds. After a long sleep all connections are closed, and
// what players have paid for battles comes back, as when the server ends.
void wakeUp(GameServer& server, double slept);

// Does that when the machine has slept, once `setClock` has put the game's clock forward. Call it before each
// frame.
void makeUp(GameServer& server, MachineSleep& sleep, const std::function<void(double seconds)>& setClock);

// Runs the next frame, so many seconds after the last one. When the program has stood still meanwhile, as one
// that was stopped or waits for memory, it does the same as after a sleep.
void goOn(GameServer& server, double seconds);

// The same for a player with a server of his own, who would lose his dungeon with the connection. Instead the
// game's clock is late by the time of the sleep until he has left the dungeon. Call it before each frame.
void wakeUpAlone(GameServer& own, MachineSleep& sleep);

} // namespace game
