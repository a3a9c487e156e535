#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

class ISynchronizer;

// What others see of a guild.
class GuildSimpleInfo {
public:
    uint64_t id = 0;
    Text name;
    int32_t level = 0;
    int32_t memberCount = 0;
    uint64_t mark = 0;

    void sync(ISynchronizer& s);
};

} // namespace game
