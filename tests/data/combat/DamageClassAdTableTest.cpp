/*
 * Loads one small table through the multi-line CSV loader and asks it for rates by attacker and
 * defender race.
 */
#include "data/combat/DamageClassAdTable.h"

#include <gtest/gtest.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(DamageClassAdTable, ARowGoesOnAndItsFirstRateCounts) {
    TestRegistry registry;
    registry.add<Data::CsvMultiLineLoader<DamageClassAdTable>>("DamageClassAdTable");
    registry.write("DamageClassAdTable.csv",
                   "attacker,defender,rate\n"
                   "Knight,Saint,0.8,Archer,1.2,,9\n"
                   ",Saint,0.5,Wizard\n"
                   "Saint\n");
    Data::loadTable<DamageClassAdTable>();
    const DamageClassAdTable& table = Data::LoadedTable<DamageClassAdTable>();

    const auto knight = roundTrip(*table.Get("Knight"));
    // The four are Saint, Archer, Saint again and Wizard. The pair without a race (",,9") is
    // dropped, and the line that starts with an empty attacker continues Knight. Lookup stops at
    // the first Saint, so 0.8 wins over 0.5, and Wizard without a cell for its rate gets 0.
    ASSERT_EQ(knight->items.size(), 4u);
    EXPECT_EQ(knight->GetClassInfo(RaceType("Saint"))->dmgRate, 0.8f);
    EXPECT_EQ(knight->GetClassInfo(RaceType("Archer"))->dmgRate, 1.2f);
    EXPECT_EQ(knight->GetClassInfo(RaceType("Wizard"))->dmgRate, 0);
    EXPECT_EQ(knight->GetClassInfo(RaceType("Knight")), nullptr);
    EXPECT_EQ(table.Get("Saint")->GetClassInfo(RaceType("Saint")), nullptr);
}

} // namespace
} // namespace game
