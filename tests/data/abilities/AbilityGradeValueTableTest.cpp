#include <gmock/gmock.h>

#include "data/abilities/AbilityLevelValueTable.h"
#include "data/abilities/AbilityTierValueTable.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using enum MonsterAbilityType;

// A line with the values 0.5, 1.5, 2.5 ...
std::string valuesUpTo(int32_t count) {
    std::string line;
    for (int32_t i = 0; i < count; ++i) line += ',' + std::to_string(i) + ".5";
    return line;
}

template <class Table>
void expectValues(int32_t last) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvMultiLineLoader<Table>>("Values");
    const std::string more = valuesUpTo(last + 1) + ",77\n";
    registry.write("Values.csv", "type,grade\nMaxHp,B" + more + ",None,0.1,0.2\nMaxMp,S" + more);
    const auto packed = loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles()));
    const auto& table = dynamic_cast<const Table&>(*packed);

    EXPECT_EQ(table.getValue(MaxHp, GradeType::B, 0), 0.5f);
    EXPECT_EQ(table.getValue(MaxHp, GradeType::B, last), static_cast<float>(last) + 0.5f);
    EXPECT_EQ(table.getValue(MaxHp, GradeType::B, last + 1), 0);
    EXPECT_EQ(table.getValue(MaxHp, GradeType::A, 1), 0.2f) << "from the line without a grade";
    EXPECT_EQ(table.getValue(MaxMp, GradeType::A, 1), 0);
    EXPECT_EQ(table.getValue(Stamina, GradeType::B, 1), 0);
}

TEST(AbilityLevelValueTable, HasAValueForEachGradeAndLevel) {
    expectValues<AbilityLevelValueTable>(20);
}

TEST(AbilityTierValueTable, HasAValueForEachGradeAndTier) {
    expectValues<AbilityTierValueTable>(10);
}

TEST(AbilityLevelValueTable, AGradeThatARowNamesTwiceEndsTheReading) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvMultiLineLoader<AbilityLevelValueTable>>("Values");
    registry.write("Values.csv", "type,grade\nMaxHp,B,1\n,B,2\nMaxMp,B,3\n");
    const LogCapture log;
    const auto loaded = loader.loadFromRawFiles();
    const auto& table = dynamic_cast<const AbilityLevelValueTable&>(*loaded);
    EXPECT_FALSE(log.lines().empty());
    EXPECT_EQ(table.getValue(MaxHp, GradeType::B, 0), 1);
    EXPECT_EQ(table.Count(), 1);
}

} // namespace
} // namespace game
