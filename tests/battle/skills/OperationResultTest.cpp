/*
 * Sends an OperationResult through its written form and back. Damage to the caster and plain
 * healing arrive, a missing dmgInfo stays null, and the amounts for bloodsucking and reflection
 * come back as 0 although they were set.
 */
#include "battle/skills/OperationResult.h"

#include <gtest/gtest.h>

#include "data/combat/DamageInfo.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(OperationResult, LeavesOutWhatOnlyItsOwnSideComputes) {
    OperationResult result;
    result.selfDmg = std::make_shared<DamageInfo>(AttributeType::Fire, 12.0f, false, false);
    result.healAmount = 3;
    result.bloodSuckingHealAmount = 4;
    result.reflectDmg = 5;
    const auto copy = roundTrip(result);
    EXPECT_EQ(copy->dmgInfo, nullptr);
    ASSERT_NE(copy->selfDmg, nullptr);
    EXPECT_EQ(copy->selfDmg->dmg, 12);
    EXPECT_EQ(copy->healAmount, 3);
    EXPECT_EQ(copy->bloodSuckingHealAmount, 0);
    EXPECT_EQ(copy->reflectDmg, 0);
}

} // namespace
} // namespace game
