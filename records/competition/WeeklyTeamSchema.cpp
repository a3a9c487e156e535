/*
 * Keeps week and claim in one number: for week 12, claimedSeason is 12 before the claim and -12
 * after it.
 */
#include "records/competition/WeeklyTeamSchema.h"

namespace game {

void WeeklyTeamSchema::EnsureWeek(int32_t week) {
    if (GetWeek() == week) return;
    clearResults();
    claimedSeason = week;
}

bool WeeklyTeamSchema::IsClaimed(int32_t week) {
    EnsureWeek(week);
    return claimedSeason < 0;
}

void WeeklyTeamSchema::SetClaimed(int32_t week) {
    EnsureWeek(week);
    claimedSeason = -week;
}

} // namespace game
