#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

// What somebody has said.
struct ChatLog {
    uint64_t senderId = 0; // 0: the game itself
    Text msg;
};

} // namespace game
