/*
 * Checks what two tables keyed by level give for levels that have no row of their own. Both are
 * loaded from short texts through the CSV loader. The reduce table falls back to its outermost
 * rows and limits its reductions to 0 to 1, while the PvP table repeats its last value.
 */
#include <gtest/gtest.h>

#include "data/combat/LevelDifferPvPDamageTable.h"
#include "data/combat/LevelDifferReduceTable.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

// The table from that text.
template <class Table>
const Table& load(TestRegistry& registry, std::string_view text) {
    registry.add<Data::CsvLoader<Table>>("Table");
    registry.write("Table.csv", text);
    Data::loadTable<Table>();
    return Data::LoadedTable<Table>();
}

TEST(LevelDifferReduceTable, ADifferenceWithoutARowTakesTheRowAtItsEnd) {
    TestRegistry registry;
    // The rows are out of order on purpose for the lookup, and exp equals lvDiff in each of them,
    // so the rate found below names the row it came from. The line without a difference must not
    // become a row.
    const auto& table = load<LevelDifferReduceTable>(registry,
                                                     "lvDiff,pvp,playerToMob,mobToPlayer,pvpCC,exp,party\n"
                                                     "5,0.5,0.6,0.7,150%,5,50\n"
                                                     "-10,0,0,0,0,-10,0\n"
                                                     "10,150%,-10%,80,0,10,0\n"
                                                     ",1,1,1,1,1,1\n"
                                                     "-5,0,0,0,0,-5,0\n");
    // A gap is not filled from the nearest row: -3 takes -10 rather than -5, and 3 takes 10 rather
    // than 5.
    for (const auto& [difference, row] :
         {std::pair(-15, -10), {-5, -5}, {-3, -10}, {3, 10}, {5, 5}, {15, 10}}) {
        EXPECT_EQ(table.getExpRate(difference), static_cast<float>(row)) << difference;
    }
    EXPECT_FLOAT_EQ(table.getReduce(5, true, true), 0.5f);
    // Two monsters share the pvp column with two players.
    EXPECT_FLOAT_EQ(table.getReduce(5, false, false), 0.5f);
    EXPECT_FLOAT_EQ(table.getReduce(5, true, false), 0.6f);
    EXPECT_FLOAT_EQ(table.getReduce(5, false, true), 0.7f);
    EXPECT_FLOAT_EQ(table.getCCRate(5), 1.5f);
    EXPECT_FLOAT_EQ(table.getPartyExpRate(5), 50);
    // 150% is cut to 1 and -10% to 0, whereas getCCRate above returns its 150% uncut as 1.5.
    EXPECT_EQ(table.getReduce(10, true, true), 1);
    EXPECT_EQ(table.getReduce(10, true, false), 0);

    EXPECT_EQ(LevelDifferReduceTable().getReduce(1, true, true), 0);
}

TEST(LevelDifferPvPTable, ALevelPastTheTableTakesItsLastValue) {
    TestRegistry registry;
    const auto& table =
        load<LevelDifferPvPDamageTable>(registry, "attackerLv\n2,0.5,-999,3\n1,1,0.9,0.8,,7\n-999,6\n");
    // The second argument counts from 0 into 1, 0.9, 0.8; the empty cell ends the row, so 7 is not
    // part of it. Past the end the last value holds, below 0 the first.
    EXPECT_FLOAT_EQ(table.GetValue(1, 1), 0.9f);
    EXPECT_FLOAT_EQ(table.GetValue(1, 7), 0.8f);
    EXPECT_FLOAT_EQ(table.GetValue(1, -2), 1);
    // Level 0 lies below the table, yet it takes the row of level 2 just as 60 does. That row ends
    // at -999, which leaves 0.5 as its one value.
    EXPECT_FLOAT_EQ(table.GetValue(0, 7), 0.5f);
    EXPECT_FLOAT_EQ(table.GetValue(60, 0), 0.5f);
    EXPECT_EQ(LevelDifferPvPDamageTable().GetValue(1, 1), 1);
}

} // namespace
} // namespace game
