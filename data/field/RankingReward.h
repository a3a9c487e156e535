#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// The reward of a guild for its place in a ranking.
class RankingReward {
public:
    int32_t ranking = 0; // the threshold
    Text reward;         // a RewardTable row
    JSON_MEMBERS(ranking, reward)

    void sync(ISynchronizer& s);
};

} // namespace game
