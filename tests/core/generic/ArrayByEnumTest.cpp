/*
 * Checks an array that has one place for each distinct value of an enum, reached by name or by
 * number.
 */
#include "core/generic/ArrayByEnum.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/generic/Enum.h"

namespace game {
namespace {

// Four names but three values, as Power shares 0 with Strength. The places run 0, 10, -1: the
// negative value comes last.
GAME_ENUM(Ability, None = -1, Strength, Power = Strength, Luck = 10)

TEST(ArrayByEnum, HasOnePlaceForEachValue) {
    int made = 0;
    ArrayByEnum<Ability, int> abilities([&] { return ++made; });
    EXPECT_EQ(abilities.Length(), 3);
    EXPECT_THAT(abilities, testing::ElementsAre(1, 2, 3));
    EXPECT_EQ(abilities.GetValue(Ability::Strength), 1);
    EXPECT_EQ(abilities.GetValue(10), 2);
    EXPECT_EQ(abilities.ToIdx(Ability::None), 2);

    // Power leads to the place of Strength: 1 + 40 = 41.
    abilities.GetValue(Ability::Power) += 40;
    abilities.SetValue(-1, 7);
    EXPECT_THAT(abilities, testing::ElementsAre(41, 2, 7));
    // 5 lies between declared values but has no place of its own.
    EXPECT_THROW(abilities.SetValue(5, 1), ArgumentException);

    EXPECT_THAT((ArrayByEnum<Ability, std::string>()), testing::ElementsAre("", "", ""));
    ArrayByEnum<Ability, bool> known;
    known.SetValue(Ability::Luck, true);
    EXPECT_THAT(known, testing::ElementsAre(false, true, false));
}

} // namespace
} // namespace game
