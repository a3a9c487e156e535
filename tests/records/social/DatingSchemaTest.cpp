/*
 * A cooltime lasts while the clock is before expiration: 999 is still inside, 1000, the expiration
 * itself, is already outside.
 */
#include "records/social/DatingSchema.h"

#include <gtest/gtest.h>

#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(DatingSchema, IsInCooltimeUntilItExpires) {
    TestClock clock(TimeUtil::FromUSec(999));
    DatingSchema dating(7);
    dating.expiration = 1000;
    EXPECT_TRUE(dating.IsInCooltime());
    clock.set(TimeUtil::FromUSec(1000));
    EXPECT_FALSE(dating.IsInCooltime());
}

} // namespace
} // namespace game
