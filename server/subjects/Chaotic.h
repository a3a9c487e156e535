#pragma once

namespace game {

class Player;

// Whoever kills players is chaotic: all see it by the colour of his name, and guards punish him. ChaoTable
// has the grades, and after what time without a kill it is forgotten.
void countPlayerKill(Player& killer);

} // namespace game
