/*
 * Checks that tutorial numbers, which have gaps, are packed into the 64 bits of a single state
 * without two sharing a bit.
 */
#include "data/tutorials/TutorialInfoType.h"

#include <gtest/gtest.h>

#include <bit>

#include "core/generic/EnumUtil.h"

namespace game {
namespace {

TEST(TutorialInfoTypeUtil, EveryTutorialHasABitOfItsOwn) {
    uint64_t passed = 0;
    const std::vector<TutorialInfoType> all = EnumUtil<TutorialInfoType>::GetValues();
    for (const TutorialInfoType type : all) passed |= TutorialInfoTypeUtil::ConvertToBits(type);
    // Two tutorials on one bit would make this count too small.
    EXPECT_EQ(std::popcount(passed), std::ssize(all) - 1) << "all but None";

    // Numbers 10 to 58 lose 9 and those from 100 lose 50, so 58 gives bit 49 and 100 follows with
    // bit 50.
    for (const auto& [number, bit] : {std::pair(1, 0), {10, 1}, {50, 41}, {58, 49}, {100, 50}, {107, 57}}) {
        EXPECT_EQ(TutorialInfoTypeUtil::ConvertToBits(TutorialInfoType{number}), uint64_t{1} << bit);
    }
    for (const int number : {-5, 0, 9, 59, 99, 112}) {
        EXPECT_EQ(TutorialInfoTypeUtil::ConvertToBits(TutorialInfoType{number}), 0) << number;
    }
}

} // namespace
} // namespace game
