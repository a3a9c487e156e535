#pragma once

namespace game {

class Player;

// Fields that are paid by the length of the stay. A player without time left goes back to his former field.
namespace Stays {

void begin(Player& player); // where he is now
void end(Player& player);   // and pays

} // namespace Stays
} // namespace game
