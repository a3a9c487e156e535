/*
 * Checks random choice by weight, from the place within the summed weights to the element that
 * covers it, and choice by a cascade in which each chance is asked in turn. No hit is -1 where an
 * index is returned and null where a pointer is.
 */
#include "core/random/RandomSelector.h"

#include <gtest/gtest.h>

#include <map>

#include "tests/support/Draws.h"

namespace game {
namespace {

using namespace RandomSelector;

TEST(RandomSelector, APlaceAtTheVeryEndIsThatOfTheLastElementWithAWeight) {
    const std::vector<float> weights = {1, 2, 0};
    // Weights 1, 2, 0 cover 0 to 1, 1 to 3 and nothing, so place 1 already belongs to index 1, and
    // so does the end, 3.
    const auto at = [&](float place) { return elementAt(place, weights, std::identity()) - weights.data(); };
    EXPECT_EQ(at(0.9f), 0);
    EXPECT_EQ(at(1), 1);
    EXPECT_EQ(at(3), 1);
}

TEST(RandomSelector, DrawsByWeight) {
    const struct {
        std::vector<float> weights;
        int32_t only;
    } cases[] = {{{}, -1}, {{0, 0}, -1}, {{0, 5}, 1}, {{0, 0.25f, -3}, 1}};
    for (const auto& [weights, only] : cases) EXPECT_EQ(select(weights), only) << weights.size();

    const std::vector<std::pair<char, int32_t>> letters = {{'a', 1}, {'b', 0}, {'c', 3}};
    std::map<char, int> drawn;
    for (int i = 0; i < 4000; ++i) ++drawn[select(letters, &std::pair<char, int32_t>::second)->first];
    // No seed is set here, so the margin is wide: the standard deviation is about 27.
    EXPECT_NEAR(drawn['a'], 1000, 200);
    EXPECT_EQ(drawn['a'] + drawn['c'], 4000);
}

TEST(RandomSelector, WhatATotalHasAboveTheWeightsBelongsToNobody) {
    MersenneTwister random(3);
    const std::vector<float> weights = {0.25f, 0.25f};
    int32_t none = 0;
    // The weights fill 0.5 of the total 1.0, so about half the draws find no element.
    for (int i = 0; i < 1000; ++i) none += select(random, 1.0f, weights, std::identity()) == nullptr;
    EXPECT_NEAR(none, 500, 80);
}

TEST(RandomSelector, AsksOneAfterTheOtherForItsChance) {
    MersenneTwister random(3);
    int32_t first = 0;
    for (int i = 0; i < 1000; ++i) first += PickCascade(random, std::vector{0.25f, 1.0f}) == 0;
    EXPECT_NEAR(first, 250, 60);
    EXPECT_EQ(PickCascade(random, std::vector<float>()), -1);
    EXPECT_EQ(PickCascade(random, std::vector{0.0f, 0.0f}), -1);

    random.Initialize(topDrawSeed);
    EXPECT_EQ(PickCascade(random, std::vector{1.0f, 1.0f}), 0);
}

} // namespace
} // namespace game
