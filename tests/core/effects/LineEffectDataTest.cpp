/*
 * Checks that a clone takes over the effect paths and the pivot but not the measures.
 */
#include "core/effects/LineEffectData.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(LineEffectData, AClonesMeasuresAreItsOwn) {
    LineEffectData line;
    line.eff1 = ResourcePath("Effects/Beam/start.prefab");
    line.targetPivot = "hand";
    line.duration = 2;
    const LineEffectData clone = line.Clone();
    EXPECT_TRUE(clone);
    EXPECT_EQ(clone.eff1, line.eff1);
    EXPECT_EQ(clone.targetPivot, "hand");
    // The 2 set above is not copied; the clone starts at 0.
    EXPECT_EQ(clone.duration, 0);
}

} // namespace
} // namespace game
