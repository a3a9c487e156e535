/*
 * Reads scene transitions from CSV cells, sends them through bytes and draws from them by weight.
 * An entry is either a path of its own or a tag, and a tag is resolved at the time of the draw
 * through the common table, which can hold several transitions for one tag. The draws are random,
 * so their counts are compared with a tolerance.
 */
#include "data/presentation/SceneTransitionTable.h"

#include <gmock/gmock.h>

#include <map>

#include "data/presentation/SceneTransitionCommonTable.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

TEST(SceneTransitionTable, AnEntryNamesATransitionOrATag) {
    CSVLine line("cave,ui/CaveTransition,3,forest,1,tip1;tip2");
    SceneTransitionData row;
    ASSERT_TRUE(row.Set(line.reader));
    // The cell had no ending; the path is written with .prefab added.
    EXPECT_EQ(csvOf(row), "cave,ui/CaveTransition.prefab,3,forest,1,tip1;tip2");
    const auto packed = roundTrip(row);
    ASSERT_EQ(packed->transition.size(), 2u);
    EXPECT_FALSE(packed->transition[0].isCommonLoad());
    EXPECT_EQ(packed->transition[1].tag, "forest");
    EXPECT_THAT(packed->getRandomDesc(), testing::AnyOf("tip1", "tip2"));
    EXPECT_EQ(csvRoundTrip<SceneTransitionData>("cave,forest,1")->getRandomDesc(), "");
}

TEST(SceneTransitionTable, WhatStandsBesideAnEmptyNameIsNoWeight) {
    CSVLine line("cave,,later,forest,1,tip1");
    SceneTransitionData row;
    // The cell after the empty name is no number, yet the row is accepted: the pair is skipped
    // whole and reading goes on with forest,1.
    ASSERT_TRUE(row.Set(line.reader));
    ASSERT_EQ(row.transition.size(), 1u);
    EXPECT_EQ(row.transition[0].tag, "forest");
    EXPECT_EQ(row.getRandomDesc(), "tip1");
}

TEST(SceneTransitionTable, PicksByWeightAndEvenlyWithinATag) {
    TestRegistry registry;
    auto row = csvRoundTrip<SceneTransitionData>("cave,ui/CaveTransition.prefab,2,forest,2");
    const auto count = [&] {
        std::map<std::pair<std::string, bool>, int32_t> counts;
        for (int32_t i = 0; i < 4000; ++i) {
            // Starts as true so that a draw from outside the common table has to clear it.
            bool commonMode = true;
            const std::string path = row->getRandomOne(commonMode).path();
            ++counts[{path, commonMode}];
        }
        return counts;
    };
    // Weights 2 and 2 share 4000 draws evenly, and the half that falls on the tag gives an empty
    // path with commonMode false.
    EXPECT_NEAR((count()[{"", false}]), 2000, 200); // nobody knows the tag

    auto common = std::make_unique<SceneTransitionCommonData>();
    common->tag = "forest";
    common->transitions = {ResourcePath("ui/Leaves.prefab"), ResourcePath()};
    registry.addTable<SceneTransitionCommonTable>().Add(std::move(common));
    auto counts = count();
    // The 2000 draws of the tag are now split between its two transitions, about 1000 each, and
    // the empty path among them counts as a common one.
    EXPECT_NEAR((counts[{"ui/CaveTransition.prefab", false}]), 2000, 200);
    EXPECT_NEAR((counts[{"ui/Leaves.prefab", true}]), 1000, 200);
    EXPECT_NEAR((counts[{"", true}]), 1000, 200);

    for (TransitionPath& entry : row->transition) entry.prob = 0;
    // With a total weight of 0 no entry can be drawn, and each call gives the empty path.
    EXPECT_EQ((count()[{"", false}]), 4000);
}

TEST(SceneTransitionCommonTable, HasATransitionOnEachLine) {
    auto row = csvRoundTrip<SceneTransitionCommonData>("forest,ui/Leaves.prefab");
    // An empty tag marks a line that continues the row above it.
    CSVLine next(",ui/Mist");
    row->Add(next.reader);
    EXPECT_EQ(csvOf(*row), "forest,ui/Leaves.prefab\n,ui/Mist.prefab");
    EXPECT_EQ(roundTrip(*row)->transitions.size(), 2u);
}

} // namespace
} // namespace game
