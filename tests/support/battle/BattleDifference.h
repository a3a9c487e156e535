#pragma once

#include <string>

namespace game {

class BattleWorld;

// What a client first has otherwise than its server, unit by unit: health, mana, shields, states, pace, and
// the place of those who stand. "Wolf 65: HP 20, client 30", empty when both agree. Messages that are still
// on their way count as a difference.
std::string firstDifference(const BattleWorld& server, const BattleWorld& client);

} // namespace game
