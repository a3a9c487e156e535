#pragma once

#include <string>
#include <vector>

namespace game {

class Player;

// Dice for what only one can have. Each may roll once, until the time is over or all have.
namespace DiceRolls {

// A row of RewardTable. Nothing happens without two who could roll.
void start(const std::vector<Player*>& players, const std::string& rewardId);
// He comes into another field, or back with his line: his client knows no dice there.
void offerAgain(Player& player);

} // namespace DiceRolls
} // namespace game
