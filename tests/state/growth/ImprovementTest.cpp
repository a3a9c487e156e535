#include "state/growth/Improvement.h"

#include <gtest/gtest.h>

#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/loading/CsvLoader.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

// One of two swords of the same grade may be for trade, and the other one not.
TEST(Improvement, AnItemOfThatGradeIsItsOwnVariant) {
    loadItemTypes("Sword,1\nGiftSword,2\nBetterSword,3");
    TestRegistry registry;
    registry.add<Data::CsvLoader<ItemTable>>("ItemTable");
    registry.write("ItemTable.csv",
                   "id,off,grade,slots,category,kind,strengthen,groups,same,rank\n"
                   "Sword,,C,,,Equip,,,Sword,1\n"
                   "GiftSword,,C,,,Equip,,,Sword,1\n"
                   "BetterSword,,B,,,Equip,,,Sword,1\n");
    Data::loadTable<ItemTable>();
    const auto gift = ItemSchema::createTmp(2);
    EXPECT_EQ(Improvement::variantOf(*gift, GradeType::C), gift->data());
    EXPECT_EQ(Improvement::variantOf(*gift, GradeType::B), Data::GetItemData(ItemType{3}));
}

} // namespace
} // namespace game
