/*
 * Checks the array helpers that accept an absent List in place of an array. Reading treats what is
 * missing as zero, and changing returns the resulting array.
 */
#include "core/containers/ArrayExtention.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace game {
namespace {

using namespace ArrayExtention;
using testing::ElementsAre;
using Array = List<int32_t>;

TEST(ArrayExtention, AbsentArraysReadAsZerosAndGrow) {
    const Array absent;
    EXPECT_EQ(SafeGet(absent, 0), 0);
    EXPECT_EQ(SafeGet(Array{4}, 1), 0);
    EXPECT_EQ(SafeGet(Array{4}, 0), 4);
    EXPECT_EQ(Sum(absent), 0);
    EXPECT_FALSE(SafeContains(absent, 0));

    // The array grows just far enough to hold the index and the gap is filled with zeros: setting
    // index 3 of {1, 2} gives {1, 2, 0, 5}. A negative index throws.
    EXPECT_THAT(SafeSet(absent, 2, 7).get(), ElementsAre(0, 0, 7));
    EXPECT_THAT(SafeSet(Array{1, 2}, 1, 5).get(), ElementsAre(1, 5));
    EXPECT_THAT(SafeSet(Array{1, 2}, 3, 5).get(), ElementsAre(1, 2, 0, 5));
    EXPECT_THAT(SafeAdd(absent, 3).get(), ElementsAre(3));
    EXPECT_THROW((void)SafeSet(absent, -1, 7), ArgumentException);
}

TEST(ArrayExtention, RemovesEveryOccurrence) {
    EXPECT_THAT(SafeRemove(Array{2, 1, 2, 3}, 2).get(), ElementsAre(1, 3));
    // Removing from an absent array gives an absent one, not an empty one.
    EXPECT_TRUE(SafeRemove(Array(), 2).absent());
    // Zeros go from the middle as well, not just from the ends.
    EXPECT_THAT(TrimZero({0, 1, 0, 2, 0}), ElementsAre(1, 2));
}

TEST(ArrayExtention, BuildsArraysFromLooseValues) {
    // An empty Maybe keeps its place as 0.
    EXPECT_EQ(ToArray(5, Maybe<int32_t>(), 7), (std::vector<int32_t>{5, 0, 7}));
    EXPECT_EQ(ToArray(uint8_t{1}, uint8_t{2}), (std::vector<uint8_t>{1, 2}));
}

} // namespace
} // namespace game
