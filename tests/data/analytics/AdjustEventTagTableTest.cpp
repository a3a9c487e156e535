/*
 * Checks that event tokens are found by the lower-case form of the row's name, through an index
 * that OnPostLoadData builds and that has to be rebuilt after rows change.
 */
#include "data/analytics/AdjustEventTagTable.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

TEST(AdjustEventTagTable, FindsTheTokenByTheNameInLowerCase) {
    AdjustEventTagTable table;
    addRow(table, "LevelUp").adjustToken = "x1y2";
    addRow(table, "Login");
    table.OnPostLoadData(true);
    EXPECT_EQ(table.getEventTagToken("levelup"), "x1y2");
    EXPECT_EQ(table.getEventTagToken("LevelUp"), "");
    // A known event without a token is absent, whereas an unknown name gives a present, empty
    // text.
    EXPECT_TRUE(table.getEventTagToken("login").absent());
    EXPECT_TRUE(table.getEventTagToken("logout").present());

    addRow(table, "LEVELUP");
    // LevelUp and LEVELUP would share one lower-case key, which is refused.
    EXPECT_THROW(table.OnPostLoadData(true), ArgumentException);
    table.Remove("LevelUp");
    table.OnPostLoadData(true);
    EXPECT_TRUE(table.getEventTagToken("levelup").absent());
}

TEST(AdjustEventTagData, IsWrittenAsItIsRead) {
    EXPECT_EQ(csvRoundTrip<AdjustEventTagData>("LevelUp,x1y2")->adjustToken, "x1y2");
}

} // namespace
} // namespace game
