#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

// A channel of a game server and how full it is.
struct ChannelStatus {
    Text name;
    int32_t status = 0; // the key of its text in the category "channelstatus"
};

} // namespace game
