#include "core/values/MonsterHexagonAbilities.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(MonsterHexagonAbilities, ChartOrder) {
    const MonsterHexagonAbilities abilities{
        .battle = 1, .stamina = 2, .defense = 3, .intelligence = 4, .perception = 5, .agility = 6};
    const float corners[] = {1, 6, 4, 5, 3, 2, 0};
    for (int i = 0; i < 7; ++i) EXPECT_EQ(abilities.getValue(i), corners[i]) << i;
    EXPECT_EQ(abilities.getValue(-1), 0);
}

} // namespace
} // namespace game
