#include "core/values/RaceType.h"

#include <gtest/gtest.h>

#include "core/containers/Dictionary.h"

namespace game {
namespace {

TEST(RaceType, IsItsName) {
    const RaceType saint = RaceType::create("Saint");
    EXPECT_EQ(saint, RaceType("Saint"));
    EXPECT_EQ(saint, "Saint");
    EXPECT_NE(saint, "saint");
    EXPECT_NE(saint, RaceType::None);
    EXPECT_EQ(RaceType(""), RaceType::None);
    EXPECT_TRUE(RaceType("random").isRandom());

    Dictionary<RaceType, int> levels;
    levels[saint] = 7;
    EXPECT_EQ(levels[RaceType("Saint")], 7);
}

} // namespace
} // namespace game
