/*
 * Stores the cleared stage together with the game week in which it was set, so that in any other
 * week it reads as 0 without a reset.
 */
#include "records/competition/InfTowerSchema.h"

#include "core/time/TimeUtil.h"
#include "sync/ISynchronizer.h"

namespace game {

InfTowerSchema::InfTowerSchema(uint64_t teamId)
    : TeamComponentSchemaBase(teamId), week(TimeUtil::getGameWeek()) {}

int32_t InfTowerSchema::GetCleared() const {
    return week == TimeUtil::getGameWeek() ? cleared : 0;
}

void InfTowerSchema::SetCleared(int32_t stage) {
    cleared = stage;
    // Without this, a stage set on an older record would still read as 0.
    week = TimeUtil::getGameWeek();
}

void InfTowerSchema::doSync(ISynchronizer& s) {
    s.sync("week", week);
    s.sync("cleared", cleared);
}

} // namespace game
