/*
 * Builds a forced movement from the type and action delay of a warp operation, with target,
 * height, duration and speed given by the caller, and passes it through a synchronizer.
 */
#include "data/skills/WarpInfo.h"

#include "data/skills/operations/SkillWarpOpData.h"
#include "sync/ISynchronizer.h"

namespace game {

WarpInfo::WarpInfo(const SkillWarpOpData& warpOp, const Vector3& warpPos, float height, float duration,
                   float speed)
    : type(warpOp.warpType),
      warpPos(warpPos),
      height(height),
      duration(duration),
      speed(speed),
      actionDelay(warpOp.actionPenaltyDelay) {}

void WarpInfo::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("warpPos", warpPos);
    s.sync("height", height);
    s.sync("duration", duration);
    s.sync("speed", speed);
    s.sync("actionDelay", actionDelay);
}

} // namespace game
