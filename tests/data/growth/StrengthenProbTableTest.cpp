/*
 * Checks the rows of strengthening weights and the reward items that draw from them. A row has one
 * list of slot weights per grade cell and then the weights of the strengthening levels, where the
 * position of a weight is the level it stands for. RewardItem looks its row up by probId in the
 * registered table.
 */
#include "data/growth/StrengthenProbTable.h"

#include <gmock/gmock.h>

#include <map>

#include "core/random/MersenneTwister.h"
#include "data/rewards/RewardItem.h"
#include "tests/support/Draws.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::Pair;

TEST(StrengthenProbData, ReadsWeightsUpToTheFirstCellWithoutOne) {
    const auto row = csvRoundTrip<StrengthenProbData>("magic,1;2,,3,,,0;0;4,50,0,30.5");
    // The leading zeros are kept, because the position of the 4 decides which slot number it
    // stands for.
    EXPECT_THAT(row->slotNums[5].get(), ElementsAre(0, 0, 4));
    EXPECT_TRUE(row->slotNums[1].absent());
    EXPECT_THAT(row->probs, ElementsAre(50, 0, 30.5f));
    EXPECT_EQ(csvOf(*roundTrip(*row)), csvOf(*row));

    // A weight of 0 is read on, but an empty cell ends the list, so the 20 behind it is lost.
    CSVLine gap("magic,,,,,,,50,30,,20");
    StrengthenProbData shorter;
    ASSERT_TRUE(shorter.Set(gap.reader));
    EXPECT_THAT(shorter.probs, ElementsAre(50, 30));
}

TEST(RewardItem, AProbabilityRowStrengthensTheItemsThatItMakes) {
    TestRegistry registry;
    StrengthenProbData& row = addRow(registry.addTable<StrengthenProbTable>(), "magic");
    row.probs = {70, 20, 10};
    row.slotNums[5] = {{0, 0, 1}};
    row.slotNums[0] = {{0, 0}};

    MersenneTwister random(7);
    RewardItem item;
    item.strengthen = 4;
    const auto make = [&](GradeType grade) { return item.GetStrengthenAndOptionSlotNum(random, grade); };
    // Without a probId the fixed level 4 holds; an unknown probId gives level 0 and does not fall
    // back to it.
    EXPECT_THAT(make(GradeType::U), Pair(4, OptionSlotNum::Num1));
    item.probId = "unknown";
    EXPECT_THAT(make(GradeType::U), Pair(0, OptionSlotNum::Num1));

    item.probId = "magic";
    std::map<int, int> levels;
    for (int i = 0; i < 1000; ++i) {
        const auto [level, slots] = make(GradeType::UR);
        ++levels[level];
        EXPECT_EQ(slots, OptionSlotNum::Num3);
    }
    // The weights add up to 100, so 1000 draws give about 700, 200 and 100. The fixed seed makes
    // the counts repeatable.
    EXPECT_NEAR(levels[0], 700, 50);
    EXPECT_NEAR(levels[1], 200, 50);
    EXPECT_NEAR(levels[2], 100, 50);
    // Even the highest draw must end on the last level, 2, and not run past the weights.
    random.Initialize(topDrawSeed);
    EXPECT_EQ(make(GradeType::U).first, 2);
    EXPECT_EQ(make(GradeType::C).second, OptionSlotNum::Num1) << "no weight above 0";
    EXPECT_EQ(make(GradeType::B).second, OptionSlotNum::Num1) << "no weights";
}

} // namespace
} // namespace game
