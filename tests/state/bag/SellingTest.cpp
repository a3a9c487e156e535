/*
 * Checks that the price of a sale is not cut to 32 bits: 30'000 pieces at 100'000 gold bring
 * 3'000'000'000, more than the 2'147'483'647 that int32_t can hold, and applyReward must credit
 * all of it.
 */
#include "state/bag/Selling.h"

#include "state/rewards/RewardInfo.h"
#include "tests/state/bag/BagWorld.h"

namespace game {
namespace {

TEST_F(BagWorld, ALargeStackBringsItsWholePrice) {
    constexpr int32_t gem = 6;
    ItemData& row = addRow(itemTable, ItemType{gem});
    row.kindCategory = ItemKindCategory::Consumption;
    row.sellPriceType = RewardType::Gold;
    row.sellPrice = 100'000;
    const List<std::shared_ptr<MaterialSchema>> stacks = {stack(gem, 30'000)};
    hero.inventory.addMaterial(gem, 30'000);
    const List<uint64_t> nothing;
    const Selling sale{nothing, stacks};
    ASSERT_TRUE(sale.isPossible(hero));
    hero.applyReward(sale.createReward(hero).get());
    EXPECT_EQ(hero.team.gold, 3'000'000'000);
}

} // namespace
} // namespace game
