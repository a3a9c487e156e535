#include "core/values/Vec3.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "core/math/Quaternion.h"
#include "core/math/Vector3.h"

namespace game {
namespace {

TEST(Vec3, ReadsExactlyThreeParts) {
    EXPECT_EQ(Vec3::Parse("1;2.5;-3", {}), Maybe<Vec3>(Vec3{1, 2.5f, -3}));
    EXPECT_EQ(Vec3::Parse("1;2", Vec3::one), Maybe<Vec3>(Vec3::one));
    EXPECT_TRUE(Vec3::Parse("1;2;3;4", {}).absent());
    EXPECT_THROW(Vec3::Parse("1;2;", {}), FormatException);
}

TEST(Vec3, AnAbsentOneIsTheZeroVectorAndNoRotation) {
    EXPECT_EQ(Maybe<Vec3>()->ToVector3(), Vector3());
    EXPECT_TRUE(Maybe<Vec3>()->ToQuat().Equals(Quaternion::identity));
    EXPECT_EQ((Vec3{0, 90, 0}.ToQuat() * Vector3::forward), Vector3::right);
    EXPECT_EQ((Vec3{1, 2, 3}.ToVector3()), (Vector3{1, 2, 3}));
    EXPECT_EQ((Vec3{1, 2.5f, -3}.ToString()), "(1,2.5,-3)");
}

} // namespace
} // namespace game
