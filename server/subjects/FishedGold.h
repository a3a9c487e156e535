#pragma once

#include <cstdint>

namespace game {

class Player;

// The game that clients offer during a download. It runs there alone, so the server cannot check what
// somebody catches. The gold counts once for each change of the tables, which all have to download. There is
// a limit for each week, and beginners get it only after they have played, as a program could sign in with
// hundreds of accounts.
namespace FishedGold {

// Gives the character who is signing in what his client claims, as far as it counts.
void land(const Player& player, int32_t claimed);

} // namespace FishedGold
} // namespace game
