/*
 * Checks the random picks against a scripted source, so each result can be worked out by hand.
 * Draws stands in for the generator and counts its draws; the counts are compared too, since an
 * extra draw would shift the results that follow. Weights and chances come from the elements
 * themselves through `percent`.
 */
#include "core/containers/RandomPicks.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>

namespace game {
namespace {

using namespace ContainerExtention;
using testing::ElementsAre;
using Ints = std::vector<int32_t>;

// Draws the given fractions in turn, then 0.
struct Draws {
    std::vector<float> fractions = {};
    std::size_t drawn = 0;

    // Draws past the end of the script give 0 but are still counted.
    float NextFloat() { return drawn < fractions.size() ? fractions[drawn++] : (++drawn, 0.0f); }
    int32_t Next(int32_t max) { return Next(0, max); }
    int32_t Next(int32_t min, int32_t max) {
        // Rounds down, so max is excluded for fractions below 1: 0.4 over 0 to 3 gives 1.2 and
        // thus 1.
        return min + static_cast<int32_t>(std::floor(NextFloat() * (max - min)));
    }
    float Next(float min, float max) { return min + NextFloat() * (max - min); }
};

// The elements are their own weights or chances, in percent; negative ones have none.
float percent(int32_t value) {
    return value < 0 ? 0 : value / 100.0f;
}

TEST(RandomPicks, AnEmptyListDrawsNothing) {
    Draws random;
    const List<int32_t> absent;
    EXPECT_EQ(Pick(absent, random), 0);
    EXPECT_EQ(PickByProb(absent, random, percent), 0);
    EXPECT_EQ(PickCascade(absent, random, percent), 0);
    EXPECT_EQ(PickIf(absent, random, [](int32_t) { return true; }), 0);
    EXPECT_TRUE(PickN(absent, random, 3).empty());
    EXPECT_TRUE(Shuffle(absent, random).empty());
    EXPECT_EQ(random.drawn, 0u);
}

TEST(RandomPicks, PickSpreadsOneDrawOverTheList) {
    for (const auto& [draw, expected] : {std::pair(0.0f, 7), std::pair(0.4f, 8), std::pair(0.99f, 9)}) {
        Draws random{{draw}};
        EXPECT_EQ(Pick(Ints{7, 8, 9}, random), expected);
        EXPECT_EQ(random.drawn, 1u);
    }
}

TEST(RandomPicks, WeightsAndChances) {
    struct Case {
        Ints list;
        std::vector<float> draws;
        int32_t byProb, cascade;
        std::size_t cascadeDraws;
    };
    // Weights 1, 0 and 3 add up to 4: a draw of 0.2 gives 0.8, within the first, while 0.25 gives
    // exactly 1, which already belongs to 300. The cascade draws once per element until a draw is
    // below the chance: 0.5 fails against 50 percent, then 0.25 passes against 60. A chance of 100
    // percent passes even with a draw of 1. If nothing has weight or passes, the last element is
    // taken.
    const Case cases[] = {
        {{100, 0, 300}, {0.2f}, 100, 100, 1},          {{100, 0, 300}, {0.25f}, 300, 100, 1},
        {{-1, -2, -3}, {0, 0, 0}, -3, -3, 3},          {{50, 60}, {0.5f, 0.25f}, 60, 60, 2},
        {{50, 60, 10}, {0.9f, 0.9f, 0.9f}, 60, 10, 3}, {{100, 50}, {1}, 50, 100, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::PrintToString(c.list) + testing::PrintToString(c.draws));
        Draws random{c.draws};
        EXPECT_EQ(PickByProb(c.list, random, percent), c.byProb);
        EXPECT_EQ(random.drawn, 1u);
        // Rewinds the script, so the cascade starts with the same fractions.
        random.drawn = 0;
        EXPECT_EQ(PickCascade(c.list, random, percent), c.cascade);
        EXPECT_EQ(random.drawn, c.cascadeDraws);
    }
}

TEST(RandomPicks, PickIfGoesRoundOnceFromARandomPlace) {
    // 0.5 of 4 gives index 2, so the round runs 3, 4, 1, 2. The second call starts at the same
    // place and takes 1, the first value below 3 it meets.
    Draws random{{0.5f, 0.5f}};
    Ints asked;
    const auto refuse = [&](int32_t value) { return asked.push_back(value), false; };
    EXPECT_EQ(PickIf(Ints{1, 2, 3, 4}, random, refuse), 0);
    EXPECT_THAT(asked, ElementsAre(3, 4, 1, 2));
    EXPECT_EQ(PickIf(Ints{1, 2, 3, 4}, random, [](int32_t value) { return value < 3; }), 1);
    EXPECT_EQ(random.drawn, 2u);
}

TEST(RandomPicks, ShuffleSwapsForwardWithOneDrawForEachElement) {
    // Each place swaps with itself or a later one: 0.9 of 4 picks index 3 (4, 2, 3, 1), 0 keeps
    // the 2, and 0.5 of the last 2 picks index 3 (4, 2, 1, 3). The last place draws too, though it
    // has no choice.
    Draws random{{0.9f, 0.0f, 0.5f, 0.9f}};
    const Ints list{1, 2, 3, 4};
    EXPECT_THAT(Shuffle(list, random), ElementsAre(4, 2, 1, 3));
    EXPECT_EQ(random.drawn, 4u);
}

TEST(RandomPicks, PickNRepeatsOnlyInAnotherRound) {
    // The first round shuffles to 3, 2, 1. The second starts again from 1, 2, 3, swaps to 2, 1, 3
    // and gives its first two, but still uses three draws, hence 6 for five elements.
    Draws random{{0.9f, 0.0f, 0.0f, 0.5f}};
    EXPECT_THAT(PickN(Ints{1, 2, 3}, random, 5), ElementsAre(3, 2, 1, 2, 1));
    EXPECT_EQ(random.drawn, 6u);
    EXPECT_TRUE(PickN(Ints{1, 2, 3}, random, -1).empty());
    EXPECT_EQ(random.drawn, 6u);
}

} // namespace
} // namespace game
