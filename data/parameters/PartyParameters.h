#pragma once

#include <cstdint>
#include <vector>

#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// Parties of players.
class PartyParameters {
public:
    int32_t maxPartyNum = 7;
    int32_t maxPartySleepSeconds = 259200;
    std::vector<float> expBonus = {0, 0, 0, 0.03f, 0.05f, 0.1f}; // by the number of members
    bool autoJoinOnlySameChannel = false;
    int32_t autoJoinAllowedLevelDiff = 10;
    JSON_MEMBERS(maxPartyNum, maxPartySleepSeconds, expBonus, autoJoinOnlySameChannel,
                 autoJoinAllowedLevelDiff)

    // What it adds to the experience. Larger parties than those of the list get as much as its last.
    float GetExpBonusRate(int32_t memberCount) const;

    void sync(ISynchronizer& s);
};

} // namespace game
