/*
 * Checks the small tables that stand beside the item table. The flag table writes its bits into
 * the item rows after loading, and it has to do so again whenever the items are loaded anew. The
 * other tests cover the error checks, the defaults of a temporary object and the order of the
 * postfixes.
 */
#include "data/items/ItemFlagTable.h"

#include <gmock/gmock.h>

#include "data/items/DisabledKindTypeTable.h"
#include "data/items/ItemPostfixTable.h"
#include "data/items/ItemTable.h"
#include "data/items/ItemTempObjectTable.h"
#include "data/items/MaterialTypeTable.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;

// The row goes through its CSV form and back, and is then copied to the heap because a table takes
// ownership of what is added.
template <class Row>
std::unique_ptr<Row> rowOf(const std::string& line) {
    return std::make_unique<Row>(*csvRoundTrip<Row>(line));
}

TEST(ItemFlagTable, AddsFlagsToItemsAndAgainWhenTheseWerePatched) {
    TestRegistry registry;
    loadItemTypes("Sword,1\nLost,2");
    auto& items = registry.addTable<ItemTable>();
    ItemData& sword = addRow(items, ItemType{1});
    sword.SetFlag(ItemFlag::NoStorage, true);

    auto& flags = registry.addTable<ItemFlagTable>();
    // The empty cell ends the flags, so Locked is not read. Lost is a known type without an item
    // row, and its flags must be passed over.
    for (const char* const text : {"Sword,NoTrade,NoSell,,Locked", "Lost,NoSell"}) {
        CSVLine line(text);
        auto row = std::make_unique<ItemFlagData>();
        EXPECT_TRUE(row->Set(line.reader));
        flags.Add(std::move(row));
    }
    flags.OnPostLoadData(true);
    // The sum is NoTrade and NoSell from the flag table and 4096 for NoStorage, which the item had
    // before: flags are added and do not replace.
    const int32_t all = 16 + 32 + 4096;
    EXPECT_EQ(sword.flag, all);

    sword.flag = 4096; // as a patch of the item brings it
    // Here the item table is the one that reloads, and it must fetch the bits from the registered
    // flag table again.
    items.OnPostLoadData(false);
    EXPECT_EQ(sword.flag, all);
}

TEST(SmallItemTables, SoundRowsPassTheTableCheck) {
    loadItemTypes("Ore,1");
    ItemFlagTable flags;
    MaterialTypeTable materials;
    DisabledKindTypeTable kinds;
    // Nothing is registered here, so each check has to manage with its own table.
    flags.Add(rowOf<ItemFlagData>("Ore,NoSell"));
    materials.Add(rowOf<MaterialTypeData>("Ore,Ore"));
    kinds.Add(rowOf<DisabledKindTypeData>("Quest"));
    EXPECT_TRUE(flags.CheckTableError());
    EXPECT_TRUE(materials.CheckTableError());
    EXPECT_TRUE(kinds.CheckTableError());
}

TEST(ItemTempObjectData, StaysForASecondUnlessToldOtherwise) {
    loadItemTypes("Fire,1");
    CSVLine line("Fire");
    ItemTempObjectData row;
    EXPECT_TRUE(row.Set(line.reader));
    // The line has just its key; the missing times become 1 and not 0.
    EXPECT_EQ(row.reuseTime, 1);
    EXPECT_EQ(row.remainTime, 1);
    EXPECT_TRUE(row.resourcePath.absent());
}

TEST(ItemPostfixTable, GivesTheLongestFirst) {
    ItemPostfixTable table;
    table.postfix = {"_a", "_long", "_b"};
    // Postfixes of equal length keep their order, so _a stays before _b.
    EXPECT_THAT(table.PostfixList(), ElementsAre("_long", "_a", "_b"));
}

} // namespace
} // namespace game
