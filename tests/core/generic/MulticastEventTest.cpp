/*
 * Checks that handlers may be added, removed or fail while an event is raised, both from inside a
 * handler and from other threads.
 */
#include "core/generic/MulticastEvent.h"

#include <gtest/gtest.h>

#include <string>
#include <thread>

namespace game {
namespace {

TEST(MulticastEvent, HandlersRunInOrderAndMayLeaveOrJoinMeanwhile) {
    MulticastEvent<void(int)> event;
    std::string calls;
    int second = 0;
    const int first = event.add([&](int) {
        calls += "1";
        event.remove(second);
        event.add([&](int) { calls += "4"; });
    });
    second = event.add([&](int) { calls += "2"; });
    event.add([&](int value) { calls += std::to_string(value); });

    event(3);
    EXPECT_EQ(calls, "13");
    event.remove(first);
    // An id that was not given out is ignored.
    event.remove(99);
    event(5);
    EXPECT_EQ(calls, "1354");
}

TEST(MulticastEvent, CanCallAllWhoeverFails) {
    MulticastEvent<void(int)> event;
    std::string calls;
    event.add([](int) { throw std::runtime_error("first"); });
    event.add([&](int value) { calls += std::to_string(value); });
    event.callAll([&](const std::exception& e) { calls += e.what(); }, 2);
    EXPECT_EQ(calls, "first2");
    // The plain call lets the first handler's exception through and stops there, so the second
    // adds no "3", whereas callAll passes the failure to its callback and goes on.
    EXPECT_THROW(event(3), std::runtime_error);
    EXPECT_EQ(calls, "first2");
}

TEST(ParallelMulticastEvent, HandlersJoinAndLeaveWhileItIsRaised) {
    MulticastEvent<void()> event;
    std::atomic<int> calls = 0;
    event.add([&] { ++calls; });
    std::vector<std::jthread> threads;
    for (int i = 0; i < 3; ++i) {
        threads.emplace_back([&] {
            for (int round = 0; round < 200; ++round) event.remove(event.add([] {}));
        });
    }
    for (int round = 0; round < 200; ++round) event();
    // Destroying a jthread joins it, so the last raise meets just the counting handler: 200 + 1
    // calls.
    threads.clear();
    event();
    EXPECT_EQ(calls, 201);
}

} // namespace
} // namespace game
