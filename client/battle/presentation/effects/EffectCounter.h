#pragma once

#include <cstdint>

#include "client/battle/presentation/effects/EffectData.h"

namespace game {

// How many effects there are in the whole game. Some do not count.
namespace EffectCounter {

inline int32_t curEffectCount = 0;

// Whether one more effect may be played. Those of low priority have a smaller limit, which also holds for the
// player's own character; its other effects have none. The data may be none.
bool IsAvailable(bool myEff, const EffectData* effectData);
inline void IncreaseEffectCount(const EffectData& effectData) {
    if (!effectData.ignoreEffectCounter) ++curEffectCount;
}
inline void DecreaseEffectCount(const EffectData& effectData) {
    if (!effectData.ignoreEffectCounter) --curEffectCount;
}

} // namespace EffectCounter
} // namespace game
