#pragma once

#include <string>
#include <vector>

namespace game {

class Player;

// Players roll dice for a reward that only one can have. Each may roll once, until the time is over or all
// have rolled.
namespace DiceRolls {

// Offers a row of RewardTable to these players. Does nothing without any.
void start(const std::vector<Player*>& players, const std::string& rewardId);
// Call it when a player enters a field or reconnects: his client has forgotten the open dice.
void offerAgain(Player& player);

} // namespace DiceRolls
} // namespace game
