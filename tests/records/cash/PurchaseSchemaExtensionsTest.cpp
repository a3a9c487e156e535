/*
 * Checks how many units a purchase record still counts in a reset period, and how long a
 * subscription lasts. The functions work from a count and a time in the record, take the reset
 * type and limit from StoreData, and get the present time from the caller. Reading a count can
 * change the record.
 */
#include "records/cash/PurchaseSchemaExtensions.h"

#include <gtest/gtest.h>

#include "data/store/StoreData.h"
#include "records/cash/IPurchaseSchema.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

using namespace PurchaseSchemaExtensions;
using enum StoreRestrictResetType;

struct Purchases : IPurchaseSchema {
    const Text& storeId() const override { return id; }
    Text id;
};

StoreData limited(StoreRestrictResetType reset, int32_t limit) {
    StoreData store;
    store.restrictResetType = reset;
    store.restrictLimit = limit;
    return store;
}

constexpr uint32_t day = 86400;

// The time so long after the start of the game's calendar, 2017-01-04.
uint32_t at(uint32_t days, uint32_t seconds = 0) {
    return 1483488000 + days * day + seconds;
}

TEST(PurchaseSchemaExtensions, CountsStartAgainWithThePeriod) {
    const TestClock clock(TestClock::utc(2017, 1, 4));
    struct Case {
        StoreRestrictResetType reset;
        uint32_t bought;
        uint32_t now;
        int32_t count;
    };
    // Each period is tried just inside and just past its end. Twenty seconds across midnight make
    // a new day, a week has 7 days from the calendar's start, and a month is 28 days whatever the
    // real month.
    const Case cases[] = {
        {Day, at(3, day - 10), at(4, 10), 0},
        {Day, at(3), at(3, day - 10), 2},
        {Week, at(6, day - 10), at(7, 10), 0},
        {Week, at(7), at(13), 2},
        {Month, at(27), at(28), 0},
        {Month, at(0), at(27), 2},
        {None, at(0), at(900), 2},
    };
    for (const Case& c : cases) {
        Purchases record;
        record.time = c.bought;
        record.count = 2;
        const StoreData store = limited(c.reset, 5);
        EXPECT_EQ(GetPurchaseCount(&record, c.now, store), c.count)
            << static_cast<int>(c.reset) << " " << c.now;
        EXPECT_EQ(record.count, c.count);

        // GetPurchaseCount has written a restart into the record, so the old count is put back to
        // let AddPurchase find the new period by itself.
        record.count = 2;
        AddPurchase(record, c.now, 1, store);
        EXPECT_EQ(record.count, c.count + 1);
        EXPECT_EQ(record.time, c.now);
    }
}

TEST(PurchaseSchemaExtensions, UnitsProlongASubscription) {
    const StoreData store = limited(SubscribeDay, 30);
    Purchases record;
    uint32_t end;
    AddPurchase(record, at(10), 1, store);
    // The end itself still belongs to the subscription: 10 + 30 days is day 40, and one second
    // later it is over.
    EXPECT_FALSE(IsExpired(&record, at(40), store, end));
    EXPECT_EQ(end, at(40));
    EXPECT_TRUE(IsExpired(&record, at(40, 1), store, end));

    // A unit bought while another runs keeps the start, so the end is day 10 + 2 * 30 = 70. Day 90
    // is past that and starts afresh.
    AddPurchase(record, at(20), 1, store);
    EXPECT_EQ(record.time, at(10));
    EXPECT_FALSE(IsExpired(&record, at(70), store, end));

    AddPurchase(record, at(90), 1, store);
    EXPECT_EQ(record.time, at(90));
    EXPECT_EQ(record.count, 1);

    AddPurchase(record, at(90), 2000, store); // beyond the last second that there is
    EXPECT_FALSE(IsExpired(&record, at(91), store, end));
    // 2001 units of 30 days do not fit in 32 bits, so the end stops at the largest value instead
    // of wrapping to a past time.
    EXPECT_EQ(end, 4294967295u);
}

TEST(PurchaseSchemaExtensions, NothingBoughtYet) {
    uint32_t end = 1;
    EXPECT_EQ(GetPurchaseCount(nullptr, at(1), limited(Day, 3)), 0);
    EXPECT_TRUE(IsExpired(nullptr, at(1), limited(SubscribeDay, 3), end));
    EXPECT_EQ(end, 0u);
    EXPECT_TRUE(IsExpired(nullptr, at(1), limited(Day, 3), end));
    EXPECT_FALSE(IsExpired(nullptr, at(1), limited(None, 3), end));
}

} // namespace
} // namespace game
