#pragma once

#include <cstdint>
#include <vector>

#include "core/containers/Maybe.h"
#include "data/guild/CastlePhase.h"
#include "data/parameters/TimeOfWeek.h"

namespace game {

// The beginning of a phase of the weekly castle siege. The phase lasts until the next one begins.
class CastleBattlePhase {
public:
    CastlePhase phase = CastlePhase::Bid;
    Maybe<TimeOfWeek> timeOfWeek; // a missing one counts as the beginning of the week
    JSON_MEMBERS(phase, timeOfWeek)

    int32_t GetSecsOfWeek() const { return timeOfWeek->GetSecsOfWeek(); }
    int32_t GetSecsOfDay() const { return timeOfWeek->GetSecsOfDay(); }

    void sync(ISynchronizer& s);
};

// The castle siege.
class CastleBattleParameters {
public:
    float buildTowerDuration = 10; // seconds
    int32_t pvpKillPoint = 10;
    int32_t scorePerTickTime = 5;
    int32_t tickTimeToEarnScore = 1;
    int32_t bidMinCost = 1000;
    int32_t maxPlayer = 200;
    float reviveImmuneTime = 5;
    int32_t maxBidCount = 9;                     // guilds that may challenge the owner of a castle
    int32_t battleDuration = 20;                 // minutes; not part of the table pack
    std::vector<CastleBattlePhase> phasesOfWeek; // in the order of the week
    JSON_MEMBERS(buildTowerDuration, pvpKillPoint, scorePerTickTime, tickTimeToEarnScore, bidMinCost,
                 maxPlayer, reviveImmuneTime, maxBidCount, battleDuration, phasesOfWeek)

    // The phase after an element of phasesOfWeek, through the end of the week; the first one for any other
    // object. Throws when there are no phases.
    const CastleBattlePhase& GetNextPhase(const CastleBattlePhase& phase) const;
    // Seconds from the beginning of one phase to the next beginning of the other, 0 when they begin together.
    static int32_t GetDuration(const CastleBattlePhase& from, const CastleBattlePhase& to);
    int32_t GetDurationOfPhase(const CastleBattlePhase& phase) const;

    void sync(ISynchronizer& s);
};

} // namespace game
