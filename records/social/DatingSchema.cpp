/*
 * Syncs a character's dating state and tests its cooltime, which is over as soon as the clock
 * reaches expiration.
 */
#include "records/social/DatingSchema.h"

#include "core/time/TimeUtil.h"
#include "sync/ISynchronizer.h"

namespace game {

bool DatingSchema::IsInCooltime() const {
    return TimeUtil::GetCurrentUSec() < expiration;
}

void DatingSchema::doSync(ISynchronizer& s) {
    s.sync("target", target);
    s.sync("expiration", expiration);
    s.sync("cleareds", cleareds);
}

} // namespace game
