#pragma once

#include <gmock/gmock.h>

#include <string>
#include <vector>

#include "data/items/ItemTable.h"
#include "data/rewards/RewardTable.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/TestRegistry.h"

namespace game {

// Rewards for a knight of level 3, whose levels take 100 experience each. Swords and bows are the weapons,
// and knights fight with swords; herbs stack.
class RewardWorld : public testing::Test {
protected:
    static constexpr ItemType sword{1}, bow{2}, herb{3}, ring{4};

    RewardWorld();

    static RewardItem entry(RewardItem::Type type, Text group, int32_t min, int32_t max, float prob = 1);
    static RewardItem entry(ItemType type, int32_t min, int32_t max, float prob = 1);

    // What it holds, each in a line: "Gold 5", "Crystal 3 of chest", "Herb x2", "Sword", "Fox".
    static std::vector<std::string> contentsOf(const RewardInfo* reward);
    static std::vector<std::string> contentsOf(const RewardInfo& reward) { return contentsOf(&reward); }

    TestRegistry registry;
    ItemTable& items = registry.addTable<ItemTable>();
    RewardTable& presets = registry.addTable<RewardTable>();
    TeamInfo knight;
};

} // namespace game
