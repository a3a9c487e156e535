/*
 * Checks a chat list that holds up to 200 entries and drops 20 at once when one more arrives,
 * which leaves 181.
 */
#include "state/chat/ChatHistoryList.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ChatHistoryList, DropsTheOldestTwentyAtOnce) {
    ChatHistoryList<int32_t> list;
    auto addUpTo = [&, last = 0](int32_t number) mutable {
        while (last < number) list.Add(std::make_shared<int32_t>(++last));
    };
    const auto latest = [&] {
        const auto entries = list.GetLatestChats();
        return entries.empty() ? std::pair(0, 0) : std::pair(*entries.front(), *entries.back());
    };
    EXPECT_EQ(latest(), std::pair(0, 0));
    addUpTo(25);
    // The latest entries begin at a multiple of 20: at index 0 of 25, 20 of 45 and 160 of 181.
    EXPECT_EQ(latest(), std::pair(1, 25));
    addUpTo(45);
    EXPECT_EQ(latest(), std::pair(21, 45));
    addUpTo(200);
    EXPECT_EQ(list.Count(), 200);
    addUpTo(201);
    EXPECT_EQ(list.Count(), 181);
    EXPECT_EQ(latest(), std::pair(181, 201));
    // GetAt02 counts from the oldest entry, GetAt from the newest.
    EXPECT_EQ(*list.GetAt02(0), 21);
    EXPECT_EQ(*list.GetAt(0), 201);
    EXPECT_EQ(*list.GetAt(180), 21);
    for (const int32_t idx : {-1, 181}) {
        EXPECT_EQ(list.GetAt(idx), nullptr);
        EXPECT_EQ(list.GetAt02(idx), nullptr);
    }
}

} // namespace
} // namespace game
