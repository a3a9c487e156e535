/*
 * Lists the pool limits that authored data can set over the defaults in the class.
 */
#include "client/app/options/MemoryPerformanceSettings.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(MemoryPerformanceSettings, MaxBattleResoucePoolSize, MaxMyTextHudEntryPoolSize,
                MaxOtherTextHudEntryPoolSize)

} // namespace game
