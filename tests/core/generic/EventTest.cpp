/*
 * Checks how an event copes with handlers that change it while it is being raised, down to
 * destroying it, and that a link and its event may die in either order.
 */
#include "core/generic/Event.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "core/generic/EventLink.h"

namespace game {
namespace {

TEST(Event, HandlersRunInOrderAndMayLeaveOrJoinMeanwhile) {
    Event<int> event;
    std::string calls;
    int second = 0;
    const int first = event.add([&](int) {
        calls += "1";
        event.remove(second);
        // A handler that joins during a raise waits for the next one, so "4" is missing from the
        // first result.
        event.add([&](int) { calls += "4"; });
    });
    second = event.add([&](int) { calls += "2"; });
    event.add([&](int value) { calls += std::to_string(value); });

    event(3);
    EXPECT_EQ(calls, "13");
    event.remove(first);
    event(5);
    EXPECT_EQ(calls, "1354");
}

TEST(Event, MayBeDestroyedByAHandler) {
    auto event = std::make_unique<Event<>>();
    int calls = 0;
    event->add([&] {
        ++calls;
        event.reset();
        ++calls;
    });
    event->add([&] { ++calls; });
    (*event)();
    // The other handler must not run once the event is gone, hence 2 and not 3.
    EXPECT_EQ(calls, 2);
}

TEST(Event, ALinkHandlesItWhileBothAreThere) {
    auto event = std::make_unique<Event<int>>();
    int sum = 0;
    const auto add = [&](int value) { sum += value; };
    const EventLink stays(*event, add);
    {
        const EventLink leaves(*event, add);
        (*event)(2);
    }
    (*event)(3);
    event.reset();
    // Both links add 2, then the remaining one adds 3.
    EXPECT_EQ(sum, 7);
}

} // namespace
} // namespace game
