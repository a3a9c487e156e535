/*
 * Checks prices that are the product of three factors, taken from the rows Rank, Grade and Str.
 * For a list of items, the rank and grade are found through each item's type, so the item types
 * and ItemTable must be loaded first.
 */
#include "data/characters/ClassChangeItemTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/loading/CsvLoader.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(ClassChangeItemTable, MultipliesTheFactorsOfAnItem) {
    loadItemTypes("Sword,1");
    TestRegistry registry;
    registry.add<Data::CsvLoader<ItemTable>>("ItemTable");
    registry.write("ItemTable.csv",
                   "id,off,grade,slots,category,kind,strengthen,groups,same,rank\nSword,,B,,,,,,,3\n");
    Data::loadTable<ItemTable>();
    registry.add<Data::CsvLoader<ClassChangeItemTable>>("ClassChangeItemTable");
    registry.write("ClassChangeItemTable.csv", "key,1,2,3\nRank,1,2,3.5\nGrade,1,2\nStr,1.5,,4\n");
    Data::loadTable<ClassChangeItemTable>();
    const ClassChangeItemTable& table = *Data::GetTable<ClassChangeItemTable>();

    // 3.5 * 2 * 1.5 = 10.5, which comes out as 10.
    EXPECT_EQ(table.GetPrice(3, GradeType::B, 1), 10);
    EXPECT_EQ(table.GetPrice(3, GradeType::B, 2), 0) << "an empty cell is 0";
    // A strengthening outside the columns counts as factor 1, unlike an empty cell, which makes
    // the whole price 0.
    EXPECT_EQ(table.GetStrValue("Str", 0), 1);
    EXPECT_EQ(table.GetStrValue("Str", 101), 1);
    EXPECT_EQ(table.GetMaxCount(), 1);

    const auto sword = std::make_shared<ItemSchema>(5, 9), unknown = std::make_shared<ItemSchema>(6, 9);
    sword->type = 1;
    sword->strengthen = 3;
    // Each sword costs 3.5 * 2 * 4 = 28, and the item without a known type adds nothing.
    EXPECT_EQ(table.GetTotalPrice({sword, sword, unknown}), 56);
}

TEST(ClassChangeItemTable, APriceNeverTurnsNegative) {
    loadItemTypes("Sword,1");
    TestRegistry registry;
    registry.add<Data::CsvLoader<ItemTable>>("ItemTable");
    registry.write("ItemTable.csv",
                   "id,off,grade,slots,category,kind,strengthen,groups,same,rank\nSword,,C,,,,,,,1\n");
    Data::loadTable<ItemTable>();
    ClassChangeItemTable table;
    auto ranks = std::make_unique<ClassChangeItemData>();
    ranks->key = "Rank";
    // There is no Grade or Str row here, so these values are the whole price. 3e9 is above
    // INT32_MAX and is capped; two swords at 1.5e9 pass the limit only as a sum, so the total
    // needs its own cap.
    ranks->values = {1.5e9f, 3e9f};
    table.Add(std::move(ranks));
    EXPECT_EQ(table.GetPrice(2, GradeType::C, 0), INT32_MAX);

    const auto sword = std::make_shared<ItemSchema>(5, 9);
    sword->type = 1;
    EXPECT_EQ(table.GetTotalPrice({sword}), 1500000000);
    EXPECT_EQ(table.GetTotalPrice({sword, sword}), INT32_MAX);
}

} // namespace
} // namespace game
