#pragma once

#include <cstdint>

namespace game {

// Whether a game event is completed.
struct GameEventSchema {
    int32_t gameEventId = 0;
    bool completed = false;
};

} // namespace game
