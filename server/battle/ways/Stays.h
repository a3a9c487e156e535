#pragma once

namespace game {

class Player;

// Some fields take tickets of time: players pay for as long as they stay. One who has no time left is sent
// home.
namespace Stays {

void begin(Player& player); // call it when he has entered any field
void end(Player& player);   // call it when he leaves it: takes the time from his ticket
} // namespace Stays
} // namespace game
