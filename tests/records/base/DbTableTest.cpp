/*
 * Checks the SQL that index descriptions produce and the date text that a time attribute gives.
 */
#include "records/base/DbTable.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "core/time/TimeUtil.h"
#include "records/base/TeamUniqueElementSchemaBase.h"

namespace game {
namespace {

TEST(DbTable, GivesTheStatementsThatCreateItsIndexes) {
    const std::vector<DbIndexAttribute> indexes = TeamUniqueElementSchemaBase::dbTable().indexes;
    // The indexes are accessed by position next, so a wrong size must end the test.
    ASSERT_EQ(indexes.size(), 2u);
    EXPECT_EQ(indexes[0].BuildDef("items"), "CREATE INDEX idx_items_teamId ON items (teamId)");
    EXPECT_EQ(indexes[1].BuildDef("items"), "CREATE UNIQUE INDEX idx_items_Id ON items (Id)");
    // Several columns are joined by underscores in the name and by commas in the list, in the same
    // order.
    EXPECT_EQ((DbIndexAttribute{.Indexes = {"teamId", "subId"}}).BuildDef("t"),
              "CREATE INDEX idx_t_teamId_subId ON t (teamId, subId)");
}

TEST(UTimeAttribute, ShowsTimesAsDates) {
    const UTimeAttribute format;
    const DateTimeOffset noon = DateTimeOffset::local(DateTimeOffset::ticksOf(2024, 3, 15, 12));
    EXPECT_EQ(format.Build(TimeUtil::ToUSec(noon)), "2024-03-15");
    // A signed number is not the type that ToUSec gives, and it is refused instead of being
    // converted.
    EXPECT_THROW(format.Build(int32_t{5}), InvalidCastException);
}

} // namespace
} // namespace game
