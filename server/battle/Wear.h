#pragma once

namespace game {

class Player;

// A character was killed: what it wears loses durability, and breaks in the end. BreakItemTable says how
// often and how much in each kind of battle.
void wearOut(Player& player, bool killedByPlayer);

} // namespace game
