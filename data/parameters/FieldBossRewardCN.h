#pragma once

#include <cstdint>

#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// How many rewards for a field boss there are, in one edition.
class FieldBossRewardCN {
public:
    int32_t specialRankCount = 3;
    int32_t specialTotalCount = 10;
    JSON_MEMBERS(specialRankCount, specialTotalCount)

    void sync(ISynchronizer& s);
};

} // namespace game
