/*
 * Reads and synchronizes a forced movement. The type decides whether there is one: a distance or
 * speed without a type makes cells return false. The cells are taken by position, so their order
 * here must stay that of the table.
 */
#include "data/skills/operations/SkillWarpOpData.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SkillWarpOpData::cells(CSVCells& c) {
    c(warpType);
    c(targetType, MonsterWarpTargetType::Target);
    c(dist);
    c(height);
    c(duration);
    c(speed);
    c(actionPenaltyDelay);
    return !empty();
}

void SkillWarpOpData::sync(ISynchronizer& s) {
    s.syncenum("warpType", warpType);
    s.syncenum("targetType", targetType);
    s.sync("dist", dist);
    s.sync("height", height);
    s.sync("duration", duration);
    s.sync("speed", speed);
    s.sync("actionPenaltyDelay", actionPenaltyDelay);
}

} // namespace game
