#pragma once

#include <cstdint>
#include <vector>

#include "data/rewards/PointElem.h"

namespace game {

class GameServer;
class Player;

// What players have paid for a match. A player gets it back when the match has begun without him, or the
// server has ended before the match was decided: as soon as he is in the game or in an open field again,
// since he may need it for the next match.
//
// In this order: put, join, and settle or stop.
namespace Stakes {

void put(Player& player, const PointElem& price); // notes what he has just paid
bool join(GameServer& server, uint64_t teamId);   // the match begins with him. False when he has paid nothing
void settle(GameServer& server, uint64_t teamId); // the match is decided for him: nothing comes back
void stop(GameServer& server);                    // the server ends: all stakes that are open come back
bool isOpen(GameServer& server, uint64_t teamId); // joined and neither settled nor stopped
uint64_t run(GameServer& server);                 // changes with each start of the server, and with `stop`
// Pays back what is due to the player, if anything. Adds it to `told`, for his client.
void giveBack(const Player& player, std::vector<PointElem>* told = nullptr);

} // namespace Stakes
} // namespace game
