#pragma once

#include <cstdint>

#include "client/battle/presentation/effects/EffectData.h"

namespace game {

// How many effects there are in the whole game. Some do not count.
namespace EffectCounter {

inline int32_t maxTotalCount = 50, maxLowPriorityCount = 20;
inline int32_t curEffectCount = 0;

inline void SetMaxEffectCount(int32_t total, int32_t lowPriority) {
    maxTotalCount = total;
    maxLowPriorityCount = lowPriority;
}
// Whether there is room for one more. Those of the player's own character need it only where their data say
// that they matter least. The data may be none.
inline bool IsAvailable(bool myEff, const EffectData* effectData) {
    if (effectData && effectData->ignoreEffectCounter) return true;
    if (effectData && effectData->lowPriority && curEffectCount >= maxLowPriorityCount) return false;
    return myEff || curEffectCount < maxTotalCount;
}
inline void IncreaseEffectCount(const EffectData& effectData) {
    if (!effectData.ignoreEffectCounter) ++curEffectCount;
}
inline void DecreaseEffectCount(const EffectData& effectData) {
    if (!effectData.ignoreEffectCounter) --curEffectCount;
}

} // namespace EffectCounter
} // namespace game
