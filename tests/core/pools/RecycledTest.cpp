/*
 * Checks that recycled objects can be made in one thread and released in another, and that new
 * ones still hold their own values afterwards.
 */
#include "core/pools/Recycled.h"

#include <gtest/gtest.h>

#include <future>
#include <vector>

namespace game {
namespace {

TEST(ParallelRecycled, AnObjectMayEndInAnotherThread) {
    const auto make = [] {
        std::vector<std::shared_ptr<int64_t>> made;
        for (int64_t i = 0; i < 10; ++i) made.push_back(recycled<int64_t>(i));
        return made;
    };
    std::vector<std::shared_ptr<int64_t>> here = std::async(std::launch::async, make).get();
    EXPECT_EQ(*here[9], 9);
    const int64_t* const last = here.back().get();
    // Memory released last in this thread serves its next object.
    here.pop_back();
    EXPECT_EQ(recycled<int64_t>(7).get(), last);
    std::async(std::launch::async, [&] { here.clear(); }).get();
    EXPECT_EQ(*make()[3], 3);
}

} // namespace
} // namespace game
