#pragma once

#include "data/combat/LevelDifferPvPTable.h"

namespace game {

class LevelDifferPvPDamageData : public LevelDifferPvPData {
public:
    int32_t attackerLv = 0;

    int32_t GetId() const override { return attackerLv; }
    void SetId(int32_t value) override { attackerLv = value; }
    void sync(ISynchronizer& s) override { syncRow(s, "attackerLv", attackerLv); }
};

// What is left of the damage between two players: GetValue(attackerLv, targetLv).
class LevelDifferPvPDamageTable : public LevelDifferPvPTable<LevelDifferPvPDamageData> {};

} // namespace game
