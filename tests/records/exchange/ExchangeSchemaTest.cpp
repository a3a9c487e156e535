/*
 * Checks a listing on the exchange, which holds either a single item or a stack of material, and
 * from which the buyer's belonging is built. SetMaterial takes the place of an item set before and
 * leaves the price alone.
 */
#include "records/exchange/ExchangeSchema.h"

#include <gtest/gtest.h>

#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "tests/support/data/FieldValues.h"

namespace game {
namespace {

TEST(ExchangeSchema, HandsTheVeryItemToTheBuyer) {
    ItemSchema item(9, 5);
    item.type = 70;
    item.strengthen = 12;
    item.tier = 3;
    item.option0 = 100;
    item.option1 = 101;
    item.option2 = 102;
    item.option3 = 103;
    item.optionSlotGrade = 2;
    item.durabilityDamaged = 40;
    ExchangeSchema listing(1, 5);
    listing.SetItem(item);

    // As if the buyer had owned it all along.
    item.teamId = 6;
    FieldValues sold(false), bought(false);
    item.sync(sold);
    listing.GetItem(6)->sync(bought);
    EXPECT_EQ(bought.values, sold.values);

    const auto belong = listing.GetBelong(6);
    EXPECT_FALSE(belong->isStackable());
    EXPECT_EQ(belong->ID(), 9u);
}

TEST(ExchangeSchema, SellsAStackAsAWhole) {
    ExchangeSchema listing(1, 5);
    listing.SetItem(ItemSchema(9, 5));
    listing.price = 20;
    EXPECT_EQ(listing.unitPrice(), 20);
    listing.SetMaterial(80, 7);
    // The price is for the whole stack, and the unit price is rounded down: 20 / 7 = 2.
    EXPECT_EQ(listing.unitPrice(), 2);
    EXPECT_EQ(listing.totalprice(), 20);

    const auto stack = std::dynamic_pointer_cast<MaterialSchema>(listing.GetBelong(6));
    ASSERT_TRUE(stack);
    EXPECT_EQ(stack->teamId, 6u);
    EXPECT_EQ(stack->type(), 80);
    EXPECT_EQ(stack->num, 7);
}

} // namespace
} // namespace game
