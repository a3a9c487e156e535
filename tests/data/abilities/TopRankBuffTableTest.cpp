/*
 * Checks which buffs a place in a ranking gives: the common ones, stored under rank -1, followed
 * by those of the tier the place falls into. The rank of a tier is the last place it covers.
 */
#include "data/abilities/TopRankBuffTable.h"

#include <gtest/gtest.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(TopRankBuffTable, LeadersGetTheCommonBuffAndThatOfTheirTier) {
    TestRegistry registry;
    registry.add<Data::CsvMultiLineLoader<TopRankBuffTable>>("TopRankBuffTable");
    // The second row of rank -1 replaces the first, so the 99 never appears in a result.
    registry.write("TopRankBuffTable.csv",
                   "id,rank,ability,amount\n"
                   "Arena,3,MaxHp,30\n"
                   ",-1,Strength,99\n"
                   ",-1,ExpBonus,10%\n"
                   ",10,MaxHp,10,MaxMp,5\n"
                   ",5\n"
                   ",1,MaxHp,100,,a note\n"
                   "Level,1,MaxMp,1\n");
    Data::loadTable<TopRankBuffTable>();
    const TopRankBuffTable& table = Data::LoadedTable<TopRankBuffTable>();

    const auto amounts = [&](const std::string& ranking, int32_t rank) {
        std::string text;
        for (const SkillBuffUnit& buff : table.GetBuffsByRank(ranking, rank))
            text += buff.amount.ToString() + ' ';
        return text;
    };
    EXPECT_EQ(amounts("Arena", 1), "10% 100.0 ");
    EXPECT_EQ(amounts("Arena", 2), "10% 30.0 ");
    // The tier of 5 has no buffs and is passed over, so place 4 gets the 10 and 5 of tier 10.
    EXPECT_EQ(amounts("Arena", 4), "10% 10.0 5.0 ");
    EXPECT_EQ(amounts("Arena", 11), "10% ");
    EXPECT_EQ(amounts("Level", 1), "1.0 ");
    EXPECT_TRUE(table.GetBuffsByRank("Arena", 0).absent());
    // Level has no common buff, so past its last tier nothing is left, unlike place 11 of Arena.
    EXPECT_TRUE(table.GetBuffsByRank("Level", 2).absent());
    EXPECT_TRUE(table.GetBuffsByRank("Tower", 1).absent());

    const auto packed = roundTrip(*table.Get("Arena"));
    EXPECT_EQ(packed->GetByRank(4).size(), 3u);
}

} // namespace
} // namespace game
