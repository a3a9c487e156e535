/*
 * Decides by the current count, and by limits from the server status, whether one more effect may
 * start.
 */
#include "client/battle/presentation/effects/EffectCounter.h"

#include "client/app/status/VersionCheckModule.h"

namespace game {

bool EffectCounter::IsAvailable(bool myEff, const EffectData* effectData) {
    if (effectData && effectData->ignoreEffectCounter) return true;
    const MemoryManageConfig& limits = VersionCheckModule::serverstatus().ManageMemorySetting;
    // A count equal to the limit already refuses.
    if (effectData && effectData->lowPriority && curEffectCount >= limits.LowPriorityEffectCount)
        return false;
    return myEff || curEffectCount < limits.MaxEffectCount;
}

} // namespace game
