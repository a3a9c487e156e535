#pragma once

#include "data/combat/LevelDifferPvPTable.h"

namespace game {

class LevelDifferPvPCCRateData : public LevelDifferPvPData {
public:
    int32_t selfLv = 0;

    int32_t GetId() const override { return selfLv; }
    void SetId(int32_t value) override { selfLv = value; }
    void sync(ISynchronizer& s) override { syncRow(s, "selfLv", selfLv); }
};

// What multiplies the chance to give another player a bad state: GetValue(selfLv, targetLv).
class LevelDifferPvPCCRateTable : public LevelDifferPvPTable<LevelDifferPvPCCRateData> {};

} // namespace game
