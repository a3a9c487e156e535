#pragma once

#include "data/combat/LevelDifferPvPTable.h"

namespace game {

class LevelDifferPvPDamageData : public LevelDifferPvPData {};

// What is left of the damage between two players: GetValue(attackerLv, targetLv).
class LevelDifferPvPDamageTable : public LevelDifferPvPTable<LevelDifferPvPDamageData> {};

} // namespace game
