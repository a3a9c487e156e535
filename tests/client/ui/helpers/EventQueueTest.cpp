/*
 * Checks in which order queued callbacks run and how late they are told they are. A callback
 * queued by add() writes its own time and lateness to come. Update() is handed the current time,
 * not a step: at 250 the entry for 100 is 150 late, and at 300 the entry for 300 is exactly on
 * time.
 */
#include "client/ui/helpers/EventQueue.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <utility>

namespace game {
namespace {

using Late = std::vector<std::pair<int, int64_t>>; // which one came, and how late

class EventQueueTest : public testing::Test {
protected:
    EventQueue queue;
    Late come;

    void add(int64_t time) {
        queue.Add(time, [this, time](int64_t late) { come.emplace_back(int(time), late); });
    }
};

TEST_F(EventQueueTest, RunsWhatIsDueTheEarliestFirst) {
    // Updating the empty queue at 1000 has no effect on the smaller times that follow.
    queue.Update(1000);
    for (const int64_t time : {300, 100, 200}) add(time);
    queue.Update(250);
    EXPECT_EQ(come, (Late{{100, 150}, {200, 50}}));
    queue.Update(300);
    EXPECT_EQ(come.back(), std::pair(300, int64_t{0}));
}

TEST_F(EventQueueTest, TakesMoreWhileItRuns) {
    // 150 joins while Update(250) is running and still comes in that same pass, before 200,
    // whereas 500 waits.
    queue.Add(100, [this](int64_t) {
        add(150);
        add(500);
    });
    add(200);
    queue.Update(250);
    EXPECT_EQ(come, (Late{{150, 100}, {200, 50}}));
}

TEST_F(EventQueueTest, WhatThrowsIsGoneAndStopsNobodyElse) {
    queue.Add(100, [](int64_t) { throw std::runtime_error("broken"); });
    add(200);
    // The exception reaches the caller, but its entry is already out, so the second update does
    // not throw and 200 comes exactly once.
    EXPECT_THROW(queue.Update(250), std::runtime_error);
    queue.Update(250);
    EXPECT_EQ(come, (Late{{200, 50}}));
}

TEST(EventQueueHelper, CountsMilliseconds) {
    EXPECT_EQ(EventQueueHelper::ToMSec(1.2345f), 1234);
    EXPECT_EQ(EventQueueHelper::ToSec(1500), 1.5f);
}

} // namespace
} // namespace game
