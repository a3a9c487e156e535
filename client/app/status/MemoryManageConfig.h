#pragma once

#include <cstdint>

#include "core/json/JsonMembers.h"

namespace game {

// When memory is tidied up, and how much may be shown at once.
struct MemoryManageConfig {
    int32_t GCAfterAllocMb = 8;       // growth of the heap before a collection, in MiB
    int32_t SleepEnoughSec = 180;     // a player who does nothing for so long allows a thorough one
    int32_t IncrementalGCTimeMs = 10; // else it takes no more of a frame than this
    bool Log = false;                 // each collection is logged
    int32_t MaxEffectCount = 50;
    int32_t LowPriorityEffectCount = 20; // of those
    int32_t CrowdHudCount = 50; // with more combatants than this a battle is crowded: it shows fewer HUDs
    JSON_MEMBERS(GCAfterAllocMb, SleepEnoughSec, IncrementalGCTimeMs, Log, MaxEffectCount,
                 LowPriorityEffectCount, CrowdHudCount)
};

} // namespace game
