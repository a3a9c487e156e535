#pragma once

#include <cstdint>

#include "client/app/helpers/DataAssetBase.h"

namespace game {

class Authored;

// How much the client keeps ready in battles, to make nothing while they run.
class MemoryPerformanceSettings : public DataAssetBase<MemoryPerformanceSettings> {
public:
    int32_t MaxBattleResoucePoolSize = 10;  // of each model and effect
    int32_t MaxMyTextHudEntryPoolSize = 20; // rising texts about the player's side
    int32_t MaxOtherTextHudEntryPoolSize = 50;

    void authored(Authored& fields);
};

} // namespace game
