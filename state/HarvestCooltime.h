#pragma once

#include "sync/ISynchronizer.h"

namespace game {

// A gathering point that the character cannot use again yet.
struct HarvestCooltime {
    uint64_t npcUid = 0;
    uint32_t until = 0; // in seconds since 1970

    void sync(ISynchronizer& s) {
        s.sync("npcUid", npcUid);
        s.sync("until", until);
    }
};

} // namespace game
