/*
 * Checks that a ray keeps its direction at length one, so that GetPoint measures real distance.
 */
#include "core/math/Ray.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(Ray, KeepsItsDirectionNormalized) {
    Ray ray({1, 2, 3}, {0, 0, 5});
    EXPECT_TRUE(ray.GetPoint(2).Equals({1, 2, 5}));
    EXPECT_EQ(ray.ToString(), "Origin: (1.0, 2.0, 3.0), Dir: (0.0, 0.0, 1.0)");
    // Too short to normalize, this becomes zero.
    ray.setDirection({0, 0, 0.000001f});
    EXPECT_TRUE(ray.GetPoint(2).Equals(ray.origin));
}

} // namespace
} // namespace game
