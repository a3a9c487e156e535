#pragma once

namespace game {

class TeamTable;

// Whoever kills players is chaotic: all see it by the colour of his name, and guards punish him. ChaoTable
// has the grades, and after what time without a kill it is forgotten.
void countPlayerKill(TeamTable& killer);

} // namespace game
