/*
 * Checks how categories and their filters are read from a CSV of several lines each, and which
 * filter an item falls under. The table goes through the binary form before the first check, so
 * reading, packing and lookup are tested together.
 */
#include "data/store/ExchangeCategoryTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

TEST(ExchangeCategoryTable, FindsTheFirstFilterOfAnItem) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvMultiLineLoader<ExchangeCategoryTable>>("ExchangeCategoryTable");
    // A line with a name opens a category, and its further cells are ignored; the lines with an
    // empty first cell add filters to it. Filter 3 has no type and is dropped, while filter 2 has
    // a type without values and stays, which leaves three.
    registry.write("ExchangeCategoryTable.csv",
                   "name\n"
                   "Equipment,not,read\n"
                   ",0,All,All\n"
                   ",1,Arms,SlotType,Equip_Weapon,Equip_Shield,,Equip_Body\n"
                   ",2,Nothing,KindType\n"
                   ",3,Dropped\n"
                   "Others\n"
                   ",4,Rings,kindtype,Accessory\n"
                   ",5,Arms again,SlotType,Equip_Weapon\n");
    const auto packed = loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles()));
    const auto& table = dynamic_cast<const ExchangeCategoryTable&>(*packed);
    const std::vector<ExchangeCategoryFilter>& filters = table.Get("Equipment")->filters;
    ASSERT_THAT(filters, SizeIs(3));
    // The empty cell ends the list, so Equip_Body is not among the values and gets 0 below.
    EXPECT_THAT(filters[1].values, ElementsAre(0x2004, 0x2005));
    EXPECT_THAT(filters[2].values, IsEmpty());

    const auto filterOf = [&](ItemKindType kind, ItemSlotType slot) {
        ItemData item;
        item.kindType = kind;
        item.slot = slot;
        return table.GetFilterId(item);
    };
    // Filters 1 and 5 both name this slot; the earlier one wins.
    EXPECT_EQ(filterOf(ItemKindType::Equip, ItemSlotType::Equip_Weapon), 1);
    EXPECT_EQ(filterOf(ItemKindType::Accessory, ItemSlotType::Acc_Ring), 4);
    EXPECT_EQ(filterOf(ItemKindType::Equip, ItemSlotType::Equip_Body), 0);

    ExchangeCategoryFilter copy = filters[1];
    copy.values.clear();
    EXPECT_THAT(filters[1].values, SizeIs(2));
}

} // namespace
} // namespace game
