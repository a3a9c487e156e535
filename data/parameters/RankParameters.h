#pragma once

#include <cstdint>

#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// How rankings are kept up to date.
class RankParameters {
public:
    int32_t updateDelay = 600;
    int32_t topRankCount = 10;
    JSON_MEMBERS(updateDelay, topRankCount)

    void sync(ISynchronizer& s);
};

} // namespace game
