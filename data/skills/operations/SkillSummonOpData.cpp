/*
 * Reads and synchronizes what is summoned, and works out the level of the summoned units from that
 * of their summoner. Without a race there is no part, whatever the other cells hold.
 */
#include "data/skills/operations/SkillSummonOpData.h"

#include <algorithm>

#include "core/math/ToInteger.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SkillSummonOpData::cells(CSVCells& c) {
    c(raceTypes);
    c(level, Amount::Rate(0));
    c(keepTime);
    c(spawnDelay);
    c(amount);
    c(pause);
    c(summonToMulti);
    c(isBoss);
    c(attackBuf, Amount::Rate(0));
    return !empty();
}

int32_t SkillSummonOpData::getSummonLevel(int32_t summonerLv) const {
    // The initial rate of 0 gives 0 for a summoner of whatever level, and the lower bound lifts
    // that to 1.
    return std::max(toInteger<int32_t>(level.calc(static_cast<float>(summonerLv))), 1);
}

void SkillSummonOpData::sync(ISynchronizer& s) {
    s.sync("raceTypes", raceTypes);
    s.sync("level", level);
    s.sync("keepTime", keepTime);
    s.sync("spawnDelay", spawnDelay);
    s.sync("amount", amount);
    s.sync("pause", pause);
    s.sync("summonToMulti", summonToMulti);
    s.sync("isBoss", isBoss);
    s.sync("attackBuf", attackBuf);
}

} // namespace game
