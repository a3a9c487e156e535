#pragma once

#include <cstdint>

#include "core/values/Amount.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// What is left of damage and experience when two levels differ by lvDiff.
class ReduceData : public CSVTableData, public IData<int32_t> {
public:
    int32_t lvDiff = 0;
    Maybe<Amount> rate_pvp; // of damage between players, and between others
    Maybe<Amount> rate_playerToMob;
    Maybe<Amount> rate_mobToPlayer;
    Maybe<Amount> rate_pvpCCRate;
    float expRate = 0;
    float expRateForParty = 0;

    int32_t GetId() const override { return lvDiff; }
    void SetId(int32_t value) override { lvDiff = value; }
    bool Set(CSVLineReader& reader) override;
    void sync(ISynchronizer& s) override;
};

// A difference without a row takes the lowest row when it is negative, else the highest. All rates are 0
// without rows.
class LevelDifferReduceTable : public DataTable<ReduceData, int32_t> {
public:
    // What is left of the damage, from 0 to 1, by the attacker's level minus the target's.
    float getReduce(int32_t lvDiff, bool attackerIsPlayer, bool targetIsPlayer) const;
    float getCCRate(int32_t lvDiff) const { return rowFor(lvDiff).rate_pvpCCRate->val; }
    float getExpRate(int32_t lvDiff) const { return rowFor(lvDiff).expRate; }
    float getPartyExpRate(int32_t lvDiff) const { return rowFor(lvDiff).expRateForParty; }

    void OnPostLoadData(bool loadFromTable) override;

private:
    const ReduceData& rowFor(int32_t lvDiff) const;

    const ReduceData* lowest_ = nullptr;
    const ReduceData* highest_ = nullptr;
};

} // namespace game
