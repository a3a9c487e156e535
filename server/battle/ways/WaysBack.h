#pragma once

namespace game {

class Player;

// Who loses his line in a dungeon or a match of two sides, where his friends fight on, is among them again
// when he comes back in time. Not the fallen, who would live again by that.
namespace WaysBack {

void keep(const Player& player); // he loses it now
bool isOpen(const Player& player);
void lead(Player& player);        // there, when it is open
void close(const Player& player); // for good

} // namespace WaysBack
} // namespace game
