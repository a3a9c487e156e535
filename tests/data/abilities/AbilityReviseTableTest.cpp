#include "data/abilities/AbilityReviseTable.h"

#include <gtest/gtest.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(AbilityReviseTable, ACurveGrowsAtTheRateOfEachSection) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<AbilityReviseTable>>("AbilityReviseTable");
    registry.write("AbilityReviseTable.csv", "type\n7,100,0.5,200,0.25,-1,9,300,9\n8,50,0,100,2\n");
    const auto packed = loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles()));
    const auto& table = dynamic_cast<const AbilityReviseTable&>(*packed);

    const AbilityReviseData& curve = *table.Get(7);
    const std::pair<float, float> revised[] = {{-10, -10}, {50, 50},   {100, 100},
                                               {150, 125}, {200, 150}, {250, 162.5f}};
    for (const auto& [value, expected] : revised) EXPECT_EQ(curve.Revise(value), expected) << value;
    EXPECT_EQ(table.Get(8)->Revise(250), 250) << "has no section";
    EXPECT_EQ(table.Find(MonsterAbilityType{7}), nullptr);
}

} // namespace
} // namespace game
