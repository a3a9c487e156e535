#pragma once

namespace game {

class Player;

// The clock may have gone ahead for a while: that of a machine whose player has a server to himself is often
// wrong by hours. Once it is right, all that was to take minutes then would take as much longer. Call it when
// the character comes.
void forgetWrongClock(const Player& player);

} // namespace game
