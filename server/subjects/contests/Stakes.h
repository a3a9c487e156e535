#pragma once

#include <cstdint>

#include "data/rewards/PointElem.h"

namespace game {

class GameServer;
class Player;

// What players have paid for a match. Whoever has not got his place there before the server ends, or was gone
// before it has begun, has it back when he comes again.
namespace Stakes {

void put(Player& player, const PointElem& price); // which he has paid already
bool join(GameServer& server, uint64_t teamId);   // the match begins with him. False: he has paid nothing
bool isOpen(GameServer& server, uint64_t teamId); // joined in this run of the server, and not settled
void settle(GameServer& server, uint64_t teamId); // he has his place
void stop(GameServer& server);                    // what is open now comes back
uint64_t run(GameServer& server);                 // of the server: another one after each start
void giveBack(const Player& player);              // if a former server has ended too early

} // namespace Stakes
} // namespace game
