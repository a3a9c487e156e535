#pragma once

#include <cstdint>
#include <string>

namespace game {

// What players read of raids, which have neither names nor stages yet.
namespace RaidDescTool {

inline std::string buildName(int32_t /*raidType*/) {
    return "";
}
inline int32_t getRepulseCount(int32_t /*raidType*/, int32_t /*totalDamage*/) {
    return 0;
}
inline int32_t getCurRepulseHp(int32_t /*raidType*/, int32_t /*totalDamage*/) {
    return 0;
}

} // namespace RaidDescTool
} // namespace game
