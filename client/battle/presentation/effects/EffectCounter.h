#pragma once

#include <cstdint>

#include "client/battle/presentation/effects/EffectData.h"

namespace game {

// How many effects there are in the whole game. Some do not count.
namespace EffectCounter {

inline int32_t curEffectCount = 0;

// Whether there is room for one more. Those of the player's own character need it only where their data say
// that they matter least. The data may be none.
bool IsAvailable(bool myEff, const EffectData* effectData);
inline void IncreaseEffectCount(const EffectData& effectData) {
    if (!effectData.ignoreEffectCounter) ++curEffectCount;
}
inline void DecreaseEffectCount(const EffectData& effectData) {
    if (!effectData.ignoreEffectCounter) --curEffectCount;
}

} // namespace EffectCounter
} // namespace game
