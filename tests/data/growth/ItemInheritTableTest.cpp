/*
 * Works out which level one item passes on to another, with what chance and at what price. A
 * chance combines the level's value, the value of the target's grade and the ticket's factor;
 * Inherit draws against it level by level, and GetProbToDisplay lists the chances level by level.
 * Each test appends the curves it needs to a common base.
 */
#include "data/growth/ItemInheritTable.h"

#include <gmock/gmock.h>

#include <limits>

#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "tests/support/Draws.h"
#include "tests/support/data/PackedTable.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::Pair;

constexpr ItemType ticket{1};
constexpr auto C = GradeType::C, B = GradeType::B;

// Ranks up to 2 above the source's, a base chance of 0.5 for a target of grade B and 1 for one of grade C.
class Inheritance : public testing::Test {
protected:
    // The ticket's factor comes from the exp of its item row, so 2 points double a chance.
    Inheritance() { addRow(registry.addTable<ItemTable>(), ticket).exp = Amount::Point(2); }

    std::unique_ptr<const ItemInheritTable> tableWith(std::string_view lines) {
        return packedTable<Data::CsvLoader, ItemInheritTable>(
            registry,
            "key,values\nMaxRankUp,2.9\nSrcRank,1,1,1,1,1\nSrcGrade,1\n"
            "DestRank,1,1,1,1,1,1,1,1\nDestGrade,1,0.5\n,9\n" +
                std::string(lines));
    }

    TestRegistry registry;
};

TEST_F(Inheritance, TriesTheLevelsFromTheSourcesDown) {
    const auto table = tableWith("StrProbValue,1,1,1,1,1,1,0.5,0\n");
    const auto inherit = [&](int32_t rank, uint8_t source, uint8_t target, int32_t draws) {
        MersenneTwister random = afterDraws(0);
        const uint8_t level = table->Inherit(5, C, rank, C, source, target, random, false, ticket);
        EXPECT_EQ(random.Next(), afterDraws(draws).Next()) << draws << " draws";
        return level;
    };
    // The target's own level is the floor and costs no draw: from 10 down to 7, the draws for 10,
    // 9 and 8 fail and 7 is left.
    EXPECT_EQ(inherit(7, 6, 3, 1), 6);
    EXPECT_EQ(inherit(7, 10, 7, 3), 7) << "curves without a value for a level give it no chance";
    EXPECT_EQ(inherit(8, 6, 3, 3), 3) << "too many ranks above";
    EXPECT_EQ(inherit(7, 6, 6, 0), 6);

    // Each figure is the chance of that level alone, not of that level or better: 0.5 * 0.5 = 0.25
    // for 7 and 1 * 0.5 = 0.5 for 6. The target level is listed as certain.
    EXPECT_THAT(table->GetProbToDisplay(5, C, 7, B, 8, 5, false, ticket),
                ElementsAre(Pair(8, 0), Pair(7, 0.25f), Pair(6, 0.5f), Pair(5, 1)));
    EXPECT_THAT(table->GetProbToDisplay(5, C, 7, B, 7, 6, true, ticket),
                ElementsAre(Pair(7, 0.5f), Pair(6, 1)));
    EXPECT_THAT(table->GetProbToDisplay(5, C, 7, C, 5, 5, true, ticket), ElementsAre(Pair(5, 1)));
    EXPECT_EQ(table->CalcProb(5, C, 7, C, 1, true, ticket), 2) << "not capped";
    EXPECT_EQ(table->CalcProb(5, C, 7, C, 1, true, ItemType{99}), 1) << "an unknown ticket does nothing";
}

TEST_F(Inheritance, AChanceOf0NeverSucceedsAndOneOf1Always) {
    const auto table = tableWith("StrProbValue,1,0\n");
    MersenneTwister zero = beforeDrawOf0(), one = beforeDrawOf1();
    EXPECT_EQ(table->Inherit(5, C, 7, C, 2, 1, zero, false, ticket), 1);
    EXPECT_EQ(table->Inherit(5, C, 7, C, 1, 0, one, false, ticket), 1);
}

TEST_F(Inheritance, ThePriceRisesAsTheChanceFalls) {
    const auto table = tableWith("PriceConst,10\nStrPriceValue,100,200\n");
    EXPECT_EQ(table->Count(), 7) << "a line without a key is no row";
    // At a grade chance of 1 the price is plainly 10 * 200 = 2000. At 0.5, the base of 10 * 100 =
    // 1000 grows by about the square root of 10 to 3162, more than dividing by the chance would
    // give.
    EXPECT_EQ(table->GetPrice(5, C, 7, B, 1), 3162);
    EXPECT_EQ(table->GetPrice(5, C, 7, C, 2), 2000);
    EXPECT_EQ(table->GetPrice(5, C, 8, C, 2), 0) << "too many ranks above";
    EXPECT_EQ(table->GetPrice(5, C, 7, C, 3), 0);
}

TEST_F(Inheritance, APriceStopsAtTheLargestInt32) {
    const auto table = tableWith("PriceConst,1000000\nStrPriceValue,3000,1e38\n");
    // The products are 3e9, too large for an int32_t, and 1e44, too large even for a float, so the
    // limit has to apply before any conversion to an integer.
    for (const int32_t level : {1, 2}) {
        EXPECT_EQ(table->GetPrice(5, C, 7, C, level), std::numeric_limits<int32_t>::max());
    }
}

} // namespace
} // namespace game
