#pragma once

#include "data/field/BattleType.h"

namespace game {

class Player;
class TeamInfo;

// Call it when a character was killed: its equipment loses durability, and breaks in the end. BreakItemTable
// says how often and how much in each type of battle. `player` is told; null when he is not here.
void wearOut(TeamInfo& team, BattleType type, bool killedByPlayer, Player* player);

} // namespace game
