#pragma once

#include <cstdint>
#include <vector>

#include "data/rewards/PointElem.h"

namespace game {

class GameServer;
class Player;

// What players have paid for a match. Whoever has not got his place there before the server ends, or was gone
// before it has begun, has it back when he comes again, or back to an open field: he may need it for the next
// one.
namespace Stakes {

void put(Player& player, const PointElem& price); // which he has paid already
bool join(GameServer& server, uint64_t teamId);   // the match begins with him. False: he has paid nothing
bool isOpen(GameServer& server, uint64_t teamId); // joined in this run of the server, and not settled
void settle(GameServer& server, uint64_t teamId); // he has his place
void stop(GameServer& server);                    // what is open now comes back
uint64_t run(GameServer& server);                 // of the server: another one after each start
// Pays back a stake of a former run of the server, or one whose match began without this player. Adds it to
// `told`, which his client hears.
void giveBack(const Player& player, std::vector<PointElem>* told = nullptr);

} // namespace Stakes
} // namespace game
