#pragma once

#include <cstdint>
#include <utility>

#include "state/HarvestInfo.h"

namespace game {

// The places where the character has gathered and cannot do so again yet, by the uids of their NPCs.
class HarvestManager {
public:
    static bool IsInCooltime(uint64_t npcUid) { return HarvestInfo::IsInCooltime(list_, npcUid); }
    // Notes that this thing cannot be gathered for so many seconds from now.
    static void AddCooltime(uint64_t npcUid, float duration) {
        HarvestInfo::AddCooltime(list_, npcUid, duration);
    }
    // Replaces all cooltimes.
    static void setCooltimes(HarvestInfo::Cooltimes list) { list_ = std::move(list); }

private:
    inline static HarvestInfo::Cooltimes list_;
};

} // namespace game
