#pragma once

#include "data/combat/LevelDifferPvPTable.h"

namespace game {

class LevelDifferPvPCCRateData : public LevelDifferPvPData {};

// What multiplies the chance to give another player a bad state: GetValue(selfLv, targetLv).
class LevelDifferPvPCCRateTable : public LevelDifferPvPTable<LevelDifferPvPCCRateData> {};

} // namespace game
