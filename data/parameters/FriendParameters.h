#pragma once

#include <cstdint>
#include <vector>

#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// A character's friends.
class FriendParameters {
public:
    int32_t maxFriendNum = 30;
    // By the number of friends in the party. Not part of the table pack.
    std::vector<float> expBonus = {0, 0.1f, 0.2f, 0.3f};
    JSON_MEMBERS(maxFriendNum, expBonus)

    // What they add to the experience. More friends than the list has entries count as its last.
    float GetExpBonusRate(int32_t friendPartyNum) const;

    void sync(ISynchronizer& s);
};

} // namespace game
