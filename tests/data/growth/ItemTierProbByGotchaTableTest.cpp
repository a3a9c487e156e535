/*
 * Picks a tier by weight for a level and a grade, from a table that has gone from CSV text to
 * binary and back. Weights start at tier 0, and no line has more than one above 0, so the outcome
 * is certain whatever is drawn.
 */
#include "data/growth/ItemTierProbByGotchaTable.h"

#include <gtest/gtest.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(ItemTierProbByGotchaTable, PicksATierByLevelAndGrade) {
    TestRegistry registry;
    auto& loader =
        registry.add<Data::CsvMultiLineLoader<ItemTierProbByGotchaTable>>("ItemTierProbByGotchaTable");
    registry.write("ItemTierProbByGotchaTable.csv",
                   "level,grade\n10,A,0,0,0,5\n,S,,,,,,,,,,,1\n,S,1\n,B\n20,,1\n,C,,0.5\n");
    const auto packed = loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles()));
    const auto& table = dynamic_cast<const ItemTierProbByGotchaTable&>(*packed);
    EXPECT_EQ(table.PickTier(10, GradeType::A), 3);
    EXPECT_EQ(table.PickTier(10, GradeType::S), 10) << "the first line for the grade";
    EXPECT_EQ(table.PickTier(10, GradeType::B), 0) << "no weight above 0";
    EXPECT_EQ(table.PickTier(10, GradeType::C), 0);
    EXPECT_EQ(table.PickTier(20, GradeType::C), 1);
    // An unknown level also answers 0, the same number as the first tier.
    EXPECT_EQ(table.PickTier(30, GradeType::A), 0);
}

} // namespace
} // namespace game
