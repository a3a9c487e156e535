/*
 * An ability is built from points and rates in two layers, and the expected figures fix how they
 * stack. Static buffs go in first, init turns a base into staticValue, and calc lays the mutable
 * buffs and an optional curve over it.
 */
#include "battle/abilities/MonsterFinalAbility.h"

#include <gtest/gtest.h>

#include "data/abilities/AbilityReviseTable.h"

namespace game {
namespace {

using enum Amount::Type;
using enum MonsterAbilityType;

TEST(MonsterFinalAbility, KeepsRatesAsWholeNumbers) {
    // A rate of 1 is 100000, and halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
    const std::pair<float, int32_t> cases[] = {{0.15f, 15000}, {0.12345678f, 12346}, {0.000025f, 2},
                                               {0.000035f, 4}, {-0.000025f, -2},     {0, 0}};
    for (const auto& [rate, points] : cases) EXPECT_EQ(MonsterFinalAbility::ToIntPoint(rate), points) << rate;

    MonsterFinalAbility ability;
    for (int32_t i = 0; i < 3; ++i) ability.addMutable(MaxHp, RATE, 0.1f);
    EXPECT_EQ(ability.mutableBuffRate, 30000);
    for (int32_t i = 0; i < 3; ++i) ability.removeMutable(MaxHp, RATE, 0.1f);
    EXPECT_EQ(ability.mutableBuffRate, 0);
    ability.addStatic(CriticalChance, RATE, 0.25f);
    EXPECT_EQ(ability.staticBuffPoint, 0.25f) << "a fraction is a point, whatever its type says";
}

TEST(MonsterFinalAbility, MutableBuffsWorkOnWhatStaticOnesMade) {
    MonsterFinalAbility ability;
    ability.addStatic(MaxHp, POINT, 20);
    ability.addStatic(MaxHp, RATE, 0.1f);
    ability.addMutable(MaxHp, RATE, 0.1f);
    ability.init(100);
    EXPECT_FLOAT_EQ(ability.staticValue, 130);
    AbilityReviseData curve;
    curve.AddSection(0, 1);
    curve.AddSection(123, 0.5f);
    // 130 * 1.1 is 143. The curve counts the first 123 in full and the other 20 by half, which
    // gives 133.
    ability.calc(&curve);
    EXPECT_FLOAT_EQ(ability.dispValue, 143);
    EXPECT_FLOAT_EQ(ability.value, 133);
    ability.calc(nullptr);
    EXPECT_EQ(ability.value, ability.dispValue);

    float point = 0, rate = 0;
    ability.getPointAndRate(point, rate);
    EXPECT_EQ(point, 20);
    EXPECT_FLOAT_EQ(rate, 0.2f);
}

} // namespace
} // namespace game
