/*
 * Checks that an account has one row for an event. The first row is kept as it is given, and a
 * later one for the same event is copied into it, so pointers to the first row stay current.
 */
#include "records/events/EventUserInfo.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(EventUserInfo, KeepsOneRowForEachEvent) {
    EventUserInfo account;
    const auto first = std::make_shared<EventDataSchema>(1, 70, 3);
    EXPECT_EQ(account.updateEventDataSchema(first), first);

    const auto later = std::make_shared<EventDataSchema>(1, 70, 3);
    later->day = 5;
    later->setProgressByPos(27, 9, false);
    EXPECT_EQ(account.updateEventDataSchema(later), first);
    EXPECT_EQ(first->day, 5);
    EXPECT_EQ(first->getProgressByPos(27), 9);

    // A null row changes nothing and gives null back.
    EXPECT_EQ(account.updateEventDataSchema(nullptr), nullptr);
    EXPECT_EQ(account.GetEventDataSchema(71), nullptr);
    EXPECT_EQ(account.eventList.size(), 1);
}

} // namespace
} // namespace game
