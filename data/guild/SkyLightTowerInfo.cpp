/*
 * Hands the count of a tower to the synchronizer.
 */
#include "data/guild/SkyLightTowerInfo.h"

#include "sync/ISynchronizer.h"

namespace game {

void SkyLightTowerInfo::sync(ISynchronizer& s) {
    s.sync("count", count);
}

} // namespace game
