/*
 * Checks which items a combine recipe accepts and how likely it succeeds, and the craft factor by
 * level. A material must match the recipe's kind and level exactly and then pass its trade filter.
 * A factor for a level without a row is 1.
 */
#include "data/craft/ItemCombineTable.h"

#include <gtest/gtest.h>

#include "data/craft/ItemCraftProbMultiTable.h"
#include "data/items/ItemData.h"
#include "tests/support/data/TableLines.h"

namespace game {
namespace {

TEST(ItemCombineTable, ARecipeTakesOneKindAndLevel) {
    ItemCombineTable table;
    const char* const recipe = "swords,Box,0.5,0.7,icons/sword.png,Topaz,30,Equip,30,4,";
    using enum ItemKindType;
    // In the cases below the filter alone decides once kind and level fit: All ignores the NoTrade
    // flag, Tradable refuses it and NotTradable requires it.
    const struct {
        const char* filter;
        ItemKindType kind;
        int32_t level;
        bool noTrade, valid;
    } cases[] = {{"All", Equip, 30, true, true},         {"All", Equip, 30, false, true},
                 {"All", Accessory, 30, false, false},   {"All", Equip, 31, false, false},
                 {"Tradable", Equip, 30, true, false},   {"Tradable", Equip, 30, false, true},
                 {"NotTradable", Equip, 30, true, true}, {"NotTradable", Equip, 30, false, false},
                 {"NotTradable", Equip, 29, true, false}};
    for (const auto& [filter, kind, level, noTrade, valid] : cases) {
        // Each turn adds a row with the same id, so the one before has to go first; on the first
        // turn there is nothing to remove.
        table.Remove("swords");
        ItemData item;
        item.kindType = kind;
        item.level = level;
        item.SetFlag(ItemFlag::NoTrade, noTrade);
        EXPECT_EQ(addLine(table, recipe + std::string(filter)).IsValidMaterial(item), valid)
            << filter << ' ' << noTrade;
    }
    const ItemCombineData& swords = *table.Get("swords");
    EXPECT_EQ(swords.priceType, RewardType::Topaz);
    EXPECT_EQ(swords.materialNum, 4);

    EXPECT_FLOAT_EQ(swords.CalcSuccessProb(false, 0), 0.5f);
    EXPECT_FLOAT_EQ(swords.CalcSuccessProb(true, 0), 0.7f);
    EXPECT_FLOAT_EQ(swords.CalcSuccessProb(false, 0.2f), 0.6f);
    // The bonus is a share of the first chance even when the second applies: 0.7 + 0.5 * 0.2 =
    // 0.8, not 0.7 * 1.2 = 0.84.
    EXPECT_FLOAT_EQ(swords.CalcSuccessProb(true, 0.2f), 0.8f);
}

TEST(ItemCraftProbMultiTable, ALevelWithoutARateChangesNothing) {
    ItemCraftProbMultiTable table;
    addLine(table, "3,1.5");
    addLine(table, "0,0.5");
    EXPECT_EQ(table.GetMultiRate(3), 1.5f);
    // Level 0 is a key like the others, whereas an empty level cell makes the row invalid.
    EXPECT_EQ(table.GetMultiRate(0), 0.5f);
    EXPECT_EQ(table.GetMultiRate(4), 1);
    CSVLine noLevel(",2");
    EXPECT_FALSE(ItemCraftProbMultiData().Set(noLevel.reader));
}

} // namespace
} // namespace game
