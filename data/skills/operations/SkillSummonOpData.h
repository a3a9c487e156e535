#pragma once

#include "core/containers/Maybe.h"
#include "core/values/Amount.h"
#include "core/values/RaceType.h"

namespace game {

class CSVCells;
class ISynchronizer;

// The units that an operation summons.
class SkillSummonOpData {
public:
    List<RaceType> raceTypes;
    Amount level = Amount::Rate(0);     // see getSummonLevel
    float keepTime = 0;                 // seconds that they stay
    float spawnDelay = 0;               // seconds until they act
    int32_t amount = 0;                 // how many
    bool pause = false;                 // no code here reads it
    bool summonToMulti = false;         // for each target, not for each use
    bool isBoss = false;                // no code here reads it
    Amount attackBuf = Amount::Rate(0); // their attack, of that of the summoner

    // 9 cells. Absent without a race.
    bool cells(CSVCells& c);

    bool empty() const { return raceTypes.empty(); }
    // At least 1. A level that is a rate follows that of the summoner.
    int32_t getSummonLevel(int32_t summonerLv) const;

    void sync(ISynchronizer& s);
};

} // namespace game
