/*
 * Looks up chances and values by rank and grade in three tables built from short CSV texts. Two of
 * them come through packedTable, while the regrade table is filled line by line and gets its
 * OnPostLoadData call before the lookups. The tests settle what happens beside the known ranks and
 * grades: in the first two tables the highest rank stands in for higher ones, whereas a restore
 * value is then 0.
 */
#include "data/framework/Data.h"

#include <gmock/gmock.h>

#include "core/text/Format.h"
#include "data/growth/ItemRankProbTable.h"
#include "data/growth/ItemRegradeTable.h"
#include "data/growth/ItemRestoreTable.h"
#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/Draws.h"
#include "tests/support/LogCapture.h"
#include "tests/support/data/PackedTable.h"
#include "tests/support/data/TableLines.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(ItemRankProbTable, RanksBesideTheLinesTakeTheOneAtThatEnd) {
    TestRegistry registry;
    const LogCapture log;
    const auto table = packedTable<Data::CsvMultiLineLoader, ItemRankProbTable>(
        registry, "id,rank,C,B\nweapons\n,1,0.5,0.25\n,3,1\n,0,9\n,-1,9\nempty\n");
    const ItemRankProbData& weapons = *table->Get("weapons");
    // Rank 1 is asked for grade B, so 0.25 * 2 = 0.5. Rank 2 lies in a gap and gives 0, while 7
    // uses the line of rank 3, and 1 * 2 = 2 is not capped at 1.
    for (const auto& [rank, chance] : {std::pair(1, 0.5f), {2, 0.0f}, {3, 2.0f}, {7, 2.0f}, {0, 0.0f}}) {
        EXPECT_EQ(weapons.CalcProb(rank, rank == 1 ? GradeType::B : GradeType::C, 2), chance) << rank;
    }
    EXPECT_EQ(table->Get("empty")->CalcProb(1, GradeType::C, 1), 0);
    EXPECT_EQ(table->GetOrDefault("armour"), nullptr);
    // Read after the lookups, so it also shows that asking for the absent armour logs nothing.
    EXPECT_THAT(log.lines(), ElementsAre("[ItemRankProbTable] weapons has no place for rank -1"));
}

TEST(ItemRegradeTable, TriesTheGradesFromTheBestDown) {
    ItemRegradeTable table;
    addLine(table, "1,0,0,1,0,0");
    addLine(table, "2,0,0,0,0,0");
    addLine(table, "3,0.5,0.25,0,0,1");
    table.OnPostLoadData(true);
    EXPECT_EQ(table.GetRate(1, GradeType::A), 1);
    EXPECT_EQ(table.GetRate(8, GradeType::U), 1) << "the last rate of the highest rank";

    using enum GradeType;
    // Each grade tried costs one draw, even at a rate of 0, and the low grade is the result if
    // none succeeds. Rank 3 with a multiple of 4 fails for S and A, then takes B because 0.25 * 4
    // = 1.
    const struct {
        int32_t rank;
        float multiple;
        GradeType low, high, grade;
        int32_t draws;
    } cases[] = {{1, 1, C, RS, A, 3}, {1, 1, C, B, C, 2}, {2, 1, C, RS, C, 5},
                 {2, 1, B, A, B, 2},  {3, 4, C, S, B, 3}, {9, 1, C, RS, RS, 1}};
    for (const auto& [rank, multiple, low, high, grade, draws] : cases) {
        MersenneTwister random = afterDraws(0);
        EXPECT_EQ(table.Regrade(rank, multiple, random, low, high), grade) << rank;
        EXPECT_EQ(random.Next(), afterDraws(draws).Next()) << draws << " draws";
    }
    MersenneTwister random = beforeDrawOf1();
    EXPECT_EQ(table.Regrade(3, 1, random, C, RS), RS) << "what is certain happens";
}

TEST(ItemRegradeTable, ALineWithoutARankIsNoRow) {
    for (const char* const text : {"", ",0.5", "0,0.5"}) {
        CSVLine line(text);
        EXPECT_FALSE(ItemRegradeData().Set(line.reader)) << text;
    }
}

TEST(ItemRestoreTable, AMaterialIsWorthWhatItsRankAndGradeSay) {
    TestRegistry registry;
    const auto table = packedTable<Data::CsvSyncLoader, ItemRestoreTable>(
        registry, "rank,P,C,B,A,S,RS,U\n2,7,1,2,3,4,5,30\n,9,9\n");
    EXPECT_EQ(table->Count(), 1);
    auto& items = registry.addTable<ItemTable>();
    using enum GradeType;
    // UR and the cash belt have no column and rank 3 has no line, so they are worth 0.
    for (const auto& [rank, grade, value] : std::initializer_list<std::tuple<int32_t, GradeType, int32_t>>{
             {2, U, 30}, {2, UR, 0}, {2, P, 7}, {2, C, 1}, {2, CashAcc1_Belt_1, 0}, {3, C, 0}}) {
        ItemData& row = addRow(items, ItemType{items.Count() + 1});
        row.rank = rank;
        row.grade = grade;
        EXPECT_EQ(table->GetRestoreValue(*ItemSchema::createTmp(row.GetIdNum())), value) << toText(grade);
    }
    EXPECT_EQ(table->GetRestoreValue(*ItemSchema::createTmp(99)), 0);
}

} // namespace
} // namespace game
