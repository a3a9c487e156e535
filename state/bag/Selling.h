#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"

namespace game {

class Inventory;
class MaterialSchema;
class RewardInfo;
class TeamInfo;

// Things that a character sells or throws away: ids of items, and stacks that say how many of a type.
struct Selling {
    const List<uint64_t>& items;
    const List<std::shared_ptr<MaterialSchema>>& mats;
    bool throwAway = false; // it brings nothing

    // Whether the bag has all that, unworn and unlocked, and somebody takes it.
    bool isPossible(const TeamInfo& team) const;
    std::unique_ptr<RewardInfo> createReward(const TeamInfo& team) const; // what it brings
    void settle(Inventory& bag) const;                                    // it leaves the bag
};

} // namespace game
