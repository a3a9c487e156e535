#pragma once

#include <cstdint>

namespace game {

// How a battle ended, as the host notes it.
struct ResultInfo {
    int32_t winTeamFlag = -1; // -1 for none
    int32_t accumTick = 0;
};

struct WorldBossResultInfo : ResultInfo {
    float deal = 0; // damage to the boss
    float dealRate = 0;
};

} // namespace game
