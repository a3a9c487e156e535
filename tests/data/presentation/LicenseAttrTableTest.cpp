/*
 * Checks that rows can be reached by position as well as by id, in a table read from CSV and in
 * its copy made through bytes.
 */
#include "data/presentation/LicenseAttrTable.h"

#include <gtest/gtest.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(LicenseAttrTable, RowsByPosition) {
    TestRegistry registry;
    registry.add<Data::CsvLoader<LicenseAttrTable>>("LicenseAttrTable");
    registry.write("LicenseAttrTable.csv", "id,icon\n7,Icon/night\n0,Icon/none\n3,Icon/day\n");
    Data::loadTable<LicenseAttrTable>();
    const LicenseAttrTable& loaded = *Data::GetTable<LicenseAttrTable>();
    const auto packed = roundTrip(loaded);
    packed->OnPostLoadData(false);
    for (const LicenseAttrTable* attributes : {&loaded, &std::as_const(*packed)}) {
        // The row with id 0 is dropped and the others keep the order of the file, so 7 stands at
        // position 0, 3 at position 1, and position 2 is past the end.
        EXPECT_EQ(attributes->Count(), 2);
        EXPECT_EQ(&attributes->getAt(0), attributes->Get(7));
        EXPECT_EQ(attributes->getAt(1).icon.path(), "Icon/day.png");
        EXPECT_THROW(attributes->getAt(2), std::out_of_range);
    }
}

} // namespace
} // namespace game
