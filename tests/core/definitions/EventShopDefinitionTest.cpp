/*
 * Checks the rising cost of refreshing the shop and the state of an item as its buyable count runs
 * out.
 */
#include "core/definitions/EventShopDefinition.h"

#include <gtest/gtest.h>

namespace game::EventShopDefinition {
namespace {

TEST(EventShopDefinition, RefreshesCostMoreEachTimeAndThenEnd) {
    // The largest int32_t is the cost wherever no refresh is possible: below 0 and from the third
    // on.
    constexpr int32_t never = std::numeric_limits<int32_t>::max();
    const std::pair<int32_t, int32_t> costs[] = {{-1, never}, {0, 0}, {1, 100}, {2, 200}, {3, never}};
    for (const auto& [count, cost] : costs) EXPECT_EQ(GetCalcRefreshCrystalCost(count), cost) << count;
}

TEST(EventShopDefinition, ItemsSellOut) {
    Item item;
    // Being valid and being usable are independent: a new item is usable without being valid.
    EXPECT_FALSE(item.IsValid());
    EXPECT_TRUE(item.Usable());
    EXPECT_FALSE(item.HaveBought());
    item = {"potion", 0};
    EXPECT_TRUE(item.IsValid());
    EXPECT_FALSE(item.Usable());
    EXPECT_TRUE(item.HaveBought());
    EXPECT_EQ(item.ToString(), "storeId=potion, buyableCount=0");
}

} // namespace
} // namespace game::EventShopDefinition
