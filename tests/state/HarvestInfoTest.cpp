/*
 * Follows cooldowns of harvest points, kept by area, as a test clock is moved forward.
 */
#include "state/HarvestInfo.h"

#include <gtest/gtest.h>

#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(HarvestInfo, PointsCoolDownOnceEach) {
    constexpr uint32_t now = 1'000'000'000;
    TestClock clock(TimeUtil::FromUSec(now));
    HarvestInfo info;
    info.AddCooltime("meadow", 1, 10);
    info.AddCooltime("meadow", 2, 30);
    // Replaces the 10 of the same point and goes to the end of the list.
    info.AddCooltime("meadow", 1, 20);
    info.AddCooltime("lake", 3, 5);
    info.AddCooltime("pond", 4, 5);
    ASSERT_EQ(info.GetCooltimes("meadow")->size(), 2u);
    EXPECT_EQ(info.GetCooltimes("meadow")->back().until, now + 20);
    EXPECT_FALSE(info.IsInCooltime("lake", 1));
    EXPECT_FALSE(info.IsInCooltime("hill", 1));

    clock.set(TimeUtil::FromUSec(now + 20));
    // The end is exclusive: at now + 20 the point is free again.
    EXPECT_FALSE(info.IsInCooltime("meadow", 1));
    EXPECT_TRUE(info.IsInCooltime("meadow", 2));
    EXPECT_EQ(info.GetCooltimes("lake"), nullptr);
    EXPECT_FALSE(info.IsEmpty());
    EXPECT_EQ(info.cooltimes.size(), 2u) << "the pond stays with the meadow";

    clock.set(TimeUtil::FromUSec(now + 30));
    // Once nothing is running, asking also clears out the ended entries.
    EXPECT_TRUE(info.IsEmpty());
    EXPECT_TRUE(info.cooltimes.empty());
}

} // namespace
} // namespace game
