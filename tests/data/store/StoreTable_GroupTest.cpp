/*
 * Loads a small table from CSV text through its registered loader and checks how the entries of a
 * group are linked to their neighbours by order.
 */
#include "data/store/StoreTable_Group.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(StoreTable_Group, ChainsTheEntriesOfAGroup) {
    const LogCapture log;
    TestRegistry registry;
    registry.add<Data::CsvMultiLineLoader<StoreTable_Group>>("StoreTable_Group");
    // Group 1 is listed as 3, 1, 2 with an empty line between, so the chain First, Middle, Last
    // can come only from the order column.
    registry.write(
        "StoreTable_Group.csv",
        "groupId,storeid,order\n1\n,Last,3\n,,\n,First,1\n,Middle,2\n2\n,Alone,1\n,,\n3\n,Other,1\n,First,2");
    Data::loadTable<StoreTable_Group>();
    const StoreTable_Group& groups = *Data::StoreTable_Group();

    const StoreData_GroupUnit& first = *groups.findGroupUnit("First");
    const StoreData_GroupUnit& middle = *groups.findGroupUnit("Middle");
    const StoreData_GroupUnit& last = *groups.findGroupUnit("Last");
    EXPECT_EQ(first.groupId, 1); // of the two that have it
    EXPECT_TRUE(first.isParent());
    EXPECT_EQ(first.childStoreId, "Middle");
    EXPECT_EQ(middle.parentStoreId, "First");
    EXPECT_EQ(middle.childStoreId, "Last");
    EXPECT_TRUE(last.childStoreId.absent());
    // A group of one has nothing to chain, so its entry is not found here.
    EXPECT_EQ(groups.findGroupUnit("Alone"), nullptr);
    // First also stands in group 3. That costs one log line, but group 3 still keeps both of its
    // rows.
    EXPECT_THAT(log.lines(), ElementsAre(HasSubstr("Error_ StoreGroup : First")));
    EXPECT_EQ(csvOf(*groups.Get(3)), "3\n,Other,1\n,First,2");
}

} // namespace
} // namespace game
