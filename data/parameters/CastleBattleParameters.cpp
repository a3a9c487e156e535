/*
 * Works out the weekly timetable of the siege and passes its settings to a synchronizer. A phase
 * stores only its beginning, so its length comes from the distance to the phase after it, wrapping
 * at the end of the week.
 */
#include "data/parameters/CastleBattleParameters.h"

#include "core/containers/ContainerExtention.h"
#include "sync/ISynchronizer.h"

namespace game {

void CastleBattlePhase::sync(ISynchronizer& s) {
    s.syncenum("phase", phase);
    s.sync("timeOfWeek", timeOfWeek);
}

const CastleBattlePhase& CastleBattleParameters::GetNextPhase(const CastleBattlePhase& phase) const {
    if (phasesOfWeek.empty()) throw InvalidOperationException("List is empty");
    // Compares addresses, not values, so a copy of a listed phase is not found and leads to the
    // first phase.
    const auto isPhase = [&](const CastleBattlePhase& listed) { return &listed == &phase; };
    const std::size_t next = ContainerExtention::IndexOf2(phasesOfWeek, isPhase) + 1;
    return phasesOfWeek[next % phasesOfWeek.size()];
}

int32_t CastleBattleParameters::GetDuration(const CastleBattlePhase& from, const CastleBattlePhase& to) {
    constexpr int32_t week = 7 * 86400;
    // From second 600000 to second 3600 the difference is -596400, and adding the week of 604800
    // gives 8400.
    const int32_t duration = to.GetSecsOfWeek() - from.GetSecsOfWeek();
    return duration < 0 ? duration + week : duration;
}

int32_t CastleBattleParameters::GetDurationOfPhase(const CastleBattlePhase& phase) const {
    return GetDuration(phase, GetNextPhase(phase));
}

void CastleBattleParameters::sync(ISynchronizer& s) {
    s.sync("buildTowerDuration", buildTowerDuration);
    s.sync("pvpKillPoint", pvpKillPoint);
    s.sync("scorePerTickTime", scorePerTickTime);
    s.sync("tickTimeToEarnScore", tickTimeToEarnScore);
    s.sync("bidMinCost", bidMinCost);
    s.sync("maxPlayer", maxPlayer);
    s.sync("reviveImmuneTime", reviveImmuneTime);
    s.sync("maxBidCount", maxBidCount);
    s.sync("phases", phasesOfWeek);
}

} // namespace game
