#pragma once

#include "data/field/BattleType.h"

namespace game {

class Player;
class TeamInfo;

// A character was killed: what it wears loses durability, and breaks in the end. BreakItemTable says how
// often and how much in each kind of battle. Its player hears of it; null for none.
void wearOut(TeamInfo& team, BattleType type, bool killedByPlayer, Player* player);

} // namespace game
