#pragma once

#include <cstdint>

namespace game {

class Player;

// How far characters have come in the endless tower.
namespace TowerClimb {

int32_t clearedBy(const Player& player); // the highest floor of this week, 0 for none
void needNext(const Player& player); // refuses the request of who has won all, or comes before the week ends

} // namespace TowerClimb
} // namespace game
