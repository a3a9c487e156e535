/*
 * Checks run ids while the clock stands still: how the time is packed into one id, and that
 * threads sharing an allocator get distinct ids until 16 are used up.
 */
#include "battle/skills/SkillRunIdAllocator.h"

#include <gtest/gtest.h>

#include <future>
#include <set>

#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(ParallelSkillRunIds, SixteenOfASecondDiffer) {
    const TestClock clock(TestClock::utc(2024, 12, 31, 14, 59, 58), "KST-9");
    SkillRunIdAllocator client;
    // 14:59:58 UTC is 23:59:58 nine hours ahead. Month, day, hour, minute and second start at bits
    // 22, 17, 12, 6 and 0.
    EXPECT_EQ(client.Alloc(false), 1 << 26 | 12 << 22 | 31 << 17 | 23 << 12 | 59 << 6 | 58);

    SkillRunIdAllocator shared;
    const auto alloc = [&shared](int32_t count) {
        std::vector<int32_t> ids;
        for (int32_t i = 0; i < count; ++i) ids.push_back(shared.Alloc(true));
        return ids;
    };
    std::vector<std::future<std::vector<int32_t>>> threads;
    for (int32_t i = 0; i < 4; ++i) threads.push_back(std::async(std::launch::async, alloc, 4));
    std::set<int32_t> ids;
    for (auto& thread : threads) {
        for (const int32_t id : thread.get()) ids.insert(id);
    }
    EXPECT_EQ(ids.size(), 16u);
    EXPECT_LT(*ids.rbegin(), -1) << "below 0 and never that of static passives";
    EXPECT_TRUE(ids.contains(alloc(1)[0])) << "then they begin again";
}

} // namespace
} // namespace game
