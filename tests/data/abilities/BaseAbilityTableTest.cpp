#include "data/abilities/BaseAbilityTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using enum MonsterAbilityType;
using testing::ElementsAre;

TEST(BaseAbilityTable, GivesTheAbilitiesOfAClassAtALevel) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvMultiLineLoader<BaseAbilityTable>>("BaseAbilityTable");
    registry.write("BaseAbilityTable.csv",
                   "classType,level\n"
                   "Knight,knight,knight_s.jpg\n"
                   ",1,10,2,8,5.5,12\n"
                   ",,1,1,1,1,1\n"
                   ",boss,2,2,2,2,2\n"
                   ",3,14,3,11,7,16.25\n"
                   ",-1,3,3,3,3,3\n"
                   ",30000,3,3,3,3,3\n"
                   "None,nobody\n"
                   ",1,9,9,9,9,9\n"
                   "Low_Healer\n");
    const LogCapture log;
    const auto source = loader.loadFromRawFiles();
    EXPECT_THAT(log.lines(), ElementsAre("[BaseAbilityTable] Knight has no place for level -1",
                                         "[BaseAbilityTable] Knight has no place for level 30000"));

    const auto packed = loader.loadBinary(loader.saveBinary(*source));
    const auto& table = dynamic_cast<const BaseAbilityTable&>(*packed);
    ASSERT_EQ(table.Count(), 2);
    const auto at = [&](int32_t level) { return table.calcBaseAbility(BaseAbilityClassType::Knight, level); };
    const BaseAbilityValues third = {14, 3, 11, 7, 16.25f};
    EXPECT_EQ(at(1), (BaseAbilityValues{10, 2, 8, 5.5f, 12}));
    EXPECT_EQ(at(2), BaseAbilityValues());
    EXPECT_EQ(at(3), third);
    EXPECT_EQ(at(99), third);
    EXPECT_EQ(table.calcBaseAbility(BaseAbilityClassType::Low_Healer, 1), BaseAbilityValues());
    EXPECT_EQ(table.calcBaseAbility(BaseAbilityClassType::Saint, 1), BaseAbilityValues());

    EXPECT_EQ(csvOf(*table.Get(BaseAbilityClassType::Knight)),
              "Knight,knight.png,knight_s.jpg\n"
              ",1,10,2,8,5.5,12\n"
              ",2,0,0,0,0,0\n"
              ",3,14,3,11,7,16.25");

    BaseAbilityData again = *table.Get(BaseAbilityClassType::Knight);
    CSVLine line("Saint");
    EXPECT_TRUE(again.Set(line.reader));
    EXPECT_EQ(csvOf(again), "Saint") << "without the levels of the row that it was";
}

TEST(BaseAbilityValues, HoldsTheFiveBaseAbilitiesOnly) {
    BaseAbilityValues values = {1, 2, 3, 4, 5};
    values.setValue(AllBase, 100);
    values.setValue(None, 100);
    values.setValue(Agility, 40);
    EXPECT_EQ(values, (BaseAbilityValues{1, 2, 3, 40, 5}));
    EXPECT_EQ(values.getValue(Stamina), 5);
    EXPECT_EQ(values.getValue(AllBase), 0);
    EXPECT_EQ(values.getValue(None), 0);

    values.Add({10, 10, 10, 10, 10});
    EXPECT_EQ(values, (BaseAbilityValues{11, 12, 13, 50, 15}));
    values.Clear();
    EXPECT_EQ(values, BaseAbilityValues());
}

} // namespace
} // namespace game
