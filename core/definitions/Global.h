#pragma once

#include <cstdint>

namespace game::Global {

// A battle entity with more errors than this is despawned; below 1 none is. Set before battles start.
inline int32_t MaxEntityErrorCount = 10;

constexpr int32_t GuildChatDBSaveCount = 3;
constexpr int32_t MaxPacketSize = 20480; // bytes
constexpr int32_t DefaultMaxUserPerField = 60;
constexpr int32_t InfinityTick = -1; // the end of what never ends
constexpr int32_t NullChannelNumber = -1;
constexpr int32_t MaxDotCount = 30; // damages over time on one target

// Infinite or NaN when max is 0.
constexpr float CalcRatio(float val, float max) {
    return val / max;
}
constexpr float MultRatio(float val, float ratio) {
    return val * ratio;
}

// The source has every bit of the target.
constexpr bool checkType(int32_t srcType, int32_t tarType) {
    return (srcType & tarType) == tarType;
}
// Whether both share a bit other than the sign.
constexpr bool checkTypeOr(int32_t srcType, int32_t tarType) {
    return (srcType & tarType) > 0;
}
// Whether both share any bit.
constexpr bool isFlagSet(int32_t value, int32_t check) {
    return (value & check) != 0;
}
constexpr bool isFlatSet(int32_t value, int32_t check) {
    return isFlagSet(value, check);
}

} // namespace game::Global
