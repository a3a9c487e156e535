/*
 * Checks three lookups by number: the step reached by a count of kills, the penalty for repeated
 * deaths, and the exp of a level, which a class may override. The tables with rows are read back
 * from their pack before they are asked, so the tests cover what survives saving as well as the
 * lookups.
 */
#include <gmock/gmock.h>

#include "data/characters/ChaoTable.h"
#include "data/characters/PkDeathPenaltyTable.h"
#include "data/characters/levels/MonsterLevelExpTable.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

// Loads a table from a source text and again from its pack, with all that it derives from its rows.
template <class T>
std::unique_ptr<ITableBase> packed(const std::string& name, const std::string& csv) {
    // The registry ends with this function, while the table passes to the caller and has to answer
    // without it.
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<T>>(name);
    registry.write(name + ".csv", csv);
    auto table = loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles()));
    table->OnPostLoadData(false);
    return table;
}

TEST(ChaoTable, TheStepGrowsWithTheKills) {
    const auto loaded = packed<ChaoTable>("ChaoTable",
                                          "step,kills,time,prob,color\n"
                                          "5,100,50,0.5,ff0000\n1,10,10\n2,30,20,0.2\n");
    const auto& table = dynamic_cast<const ChaoTable&>(*loaded);
    // The kills of a row are the highest count its step covers: 10 is still Step_1, 11 is Step_2.
    // Step 5 comes first in the source but still ranks last, and it also takes counts above its
    // 100.
    for (const auto& [kills, step] :
         std::initializer_list<std::pair<int32_t, ChaoGrade>>{{0, ChaoGrade::None},
                                                              {1, ChaoGrade::Step_1},
                                                              {10, ChaoGrade::Step_1},
                                                              {11, ChaoGrade::Step_2},
                                                              {31, ChaoGrade::Step_5},
                                                              {1000, ChaoGrade::Step_5}}) {
        EXPECT_EQ(table.GetCalcChaoStep(kills), step) << kills;
    }
    EXPECT_EQ(table.GetCalcChaoReleaseTime(31), 50u);
    EXPECT_EQ(table.CalcChaoPenalty(ChaoGrade::Step_2), 0.2f);
    // A step without a row has no penalty.
    EXPECT_EQ(table.CalcChaoPenalty(ChaoGrade::Step_3), 0);
    EXPECT_EQ(table.Get(1)->color, "ffffff");
    EXPECT_EQ(ChaoTable().GetCalcChaoStep(5), ChaoGrade::None);

    MonsterInfo info;
    info.chaoGrade = ChaoGrade::Step_1;
    EXPECT_FALSE(ChaoTable::IsChaotic(info));
    info.chaoGrade = ChaoGrade::Step_2;
    EXPECT_TRUE(ChaoTable::IsChaotic(info));
}

TEST(PkDeathPenaltyTable, TheLastPenaltyServesAllFurtherDeaths) {
    const auto loaded =
        packed<PkDeathPenaltyTable>("PkDeathPenaltyTable",
                                    "deaths,field,time,type,price,type,price\n"
                                    "1,,-1\n2,town,3600,Gold,10,,\n3,town,60,,,Crystal,5\n0,town,9999\n");
    const auto& table = dynamic_cast<const PkDeathPenaltyTable&>(*loaded);
    EXPECT_EQ(table.Find(7), table.Get(3));
    EXPECT_EQ(table.Find(2)->resetPrice, PriceInfo(RewardType::Gold, 10));
    EXPECT_TRUE(table.Find(2)->enterPrice.absent());
    EXPECT_EQ(table.Find(3)->enterPrice, PriceInfo(RewardType::Crystal, 5));
    // The source has a row for 0 deaths, but it is not given out, and its 9999 does not count for
    // PenaltyResetTime, which is the 3600 of row 2.
    EXPECT_EQ(table.Find(0), nullptr);
    EXPECT_EQ(table.PenaltyResetTime, 3600);
}

TEST(MonsterLevelExpTable, AClassMayHaveAValueOfItsOwn) {
    // The empty header cell ends the list of classes, so 13 and 14 are ignored. The last line has
    // no level and makes no row.
    const auto loaded = packed<MonsterLevelExpTable>(
        "MonsterLevelExpTable", "level,exp,Saint,Slayer,,Guardian\n1,10,11,12,13,14\n2,20\n,9\n");
    const auto& table = dynamic_cast<const MonsterLevelExpTable&>(*loaded);
    EXPECT_EQ(table.getExp(RaceType("Slayer"), 1), 12);
    EXPECT_EQ(table.getExp(RaceType("Guardian"), 1), 10) << "beyond the last class of the header";
    EXPECT_EQ(table.getExp(RaceType("Wolf"), 1), 10);
    // Slayer has a column but no cell at level 2, which gives 0 and not the general 20; level 3
    // does not exist and gives 0 as well.
    EXPECT_EQ(table.getExp(RaceType("Slayer"), 2), 0);
    EXPECT_EQ(table.getExp(RaceType("Slayer"), 3), 0);
    EXPECT_EQ(table.Count(), 2);
}

} // namespace
} // namespace game
