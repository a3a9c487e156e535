/*
 * Looks up a target's unit in the battle by its uid. An uid that no unit there has gives null, and
 * so does a target that is only a place.
 */
#include "data/skills/SkillTargetInfo.h"

#include <gtest/gtest.h>

#include "tests/support/TestRegistry.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

TEST(SkillTargetInfo, FindsItsUnitInABattle) {
    const TestRegistry registry;
    TestBattle battle;
    Monster& wolf = battle.add();
    const Vector3 place = {1, 2, 3};
    EXPECT_EQ(SkillTargetInfo(wolf.getUid(), place).getMonster(battle.world), &wolf);
    EXPECT_EQ(SkillTargetInfo(8, place).getMonster(battle.world), nullptr);
    EXPECT_EQ(SkillTargetInfo(place).getMonster(battle.world), nullptr);
}

} // namespace
} // namespace game
