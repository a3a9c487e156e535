#pragma once

#include <cstdint>

#include "core/time/GameTime.h"
#include "server/State.h"

namespace game {

// When a character and its pet have last died. Both must stay dead for some seconds: clients wait as long
// before they ask for them again.
struct LastDeaths {
    int64_t hero = 0, pet = 0; // game ticks
    uint64_t petId = 0;

    static bool isLongerAgo(int64_t death, float seconds) {
        return GameTime::GetGameTick() >= death + GameTime::secToTicks(seconds);
    }
};
inline const CharacterState<LastDeaths> lastDeaths("lastdeaths");

} // namespace game
