/*
 * Finds how much damage and experience remain at a given level difference. Once the rows are
 * loaded, OnPostLoadData remembers the two outermost ones, and rowFor falls back on these for
 * every getter. Differences without a row therefore need OnPostLoadData to have run.
 */
#include "data/combat/LevelDifferReduceTable.h"

#include "core/math/MathHelper.h"
#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr int32_t noDifference = -999; // marks a line that is no row
}

bool ReduceData::Set(CSVLineReader& reader) {
    const auto parseRate = [&] { return reader.ParseAmount(Amount::Rate(0)); };
    lvDiff = reader.ParseInt(noDifference);
    if (lvDiff == noDifference) return false;
    rate_pvp = parseRate();
    rate_playerToMob = parseRate();
    rate_mobToPlayer = parseRate();
    rate_pvpCCRate = parseRate();
    expRate = reader.ParseFloat();
    expRateForParty = reader.ParseFloat();
    return true;
}

void ReduceData::sync(ISynchronizer& s) {
    s.sync("lvDiff", lvDiff);
    s.sync("rate_pvp", rate_pvp);
    s.sync("rate_playerToMob", rate_playerToMob);
    s.sync("rate_mobToPlayer", rate_mobToPlayer);
    s.sync("rate_pvpCCRate", rate_pvpCCRate);
    s.sync("expRate", expRate);
    s.sync("expRateForParty", expRateForParty);
}

void LevelDifferReduceTable::OnPostLoadData(bool loadFromTable) {
    // Starts afresh on each load, so that no pointer to a row of an earlier load remains.
    lowest_ = highest_ = nullptr;
    for (const ReduceData* row : GetAll()) {
        if (!lowest_ || row->lvDiff < lowest_->lvDiff) lowest_ = row;
        if (!highest_ || row->lvDiff > highest_->lvDiff) highest_ = row;
    }
    DataTable::OnPostLoadData(loadFromTable);
}

const ReduceData& LevelDifferReduceTable::rowFor(int32_t lvDiff) const {
    static const ReduceData none;
    if (const ReduceData* const row = Get(lvDiff)) return *row;
    // A gap inside the table also goes to an end: with rows -5 to 5 but none for 2, a difference
    // of 2 takes row 5, not row 3.
    const ReduceData* const end = lvDiff < 0 ? lowest_ : highest_;
    return end ? *end : none;
}

float LevelDifferReduceTable::getReduce(int32_t lvDiff, bool attackerIsPlayer, bool targetIsPlayer) const {
    const ReduceData& row = rowFor(lvDiff);
    // Equal flags also cover two monsters, which share rate_pvp.
    const Maybe<Amount>& rate = attackerIsPlayer == targetIsPlayer ? row.rate_pvp
                                : attackerIsPlayer                 ? row.rate_playerToMob
                                                                   : row.rate_mobToPlayer;
    // A rate of 1.3 gives 1, so a level difference never adds damage. getCCRate has no such limit.
    return MathHelper::Clamp(rate->val, 0.0f, 1.0f);
}

} // namespace game
