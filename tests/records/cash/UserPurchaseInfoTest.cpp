/*
 * Checks the purchase rows of an account, one for each store entry, from the first purchase
 * through copying and sending to the next day's reset. Rows are shared pointers, so a reset made
 * while reading a count shows in a row that a caller got earlier.
 */
#include "records/cash/UserPurchaseInfo.h"

#include <gtest/gtest.h>

#include "data/store/StoreData.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(UserPurchaseInfo, CountsWhatAnAccountBuysOfEachEntry) {
    const TestClock clock(TestClock::utc(2024, 3, 15));
    const uint32_t today = TimeUtil::GetCurrentUSec(), tomorrow = today + TimeUtil::Const_SecPerDay;
    StoreData daily;
    daily.id = "daily";
    daily.restrictResetType = StoreRestrictResetType::Day;
    StoreData once;
    once.id = "once";

    UserPurchaseInfo info;
    // Asking for a count creates no row, and the list itself stays absent.
    EXPECT_EQ(info.GetUserPurchaseCount(today, daily), 0);
    EXPECT_TRUE(info.userPurchases.absent());

    const auto purchase = info.AddUserPurchase(daily, 2, today);
    info.AddUserPurchase(once, 1, today);
    EXPECT_EQ(info.AddUserPurchase(daily, 1, today), purchase);
    EXPECT_EQ(info.userPurchases.size(), 2u);
    EXPECT_EQ(info.GetUserPurchaseCount(today, daily), 3);

    info.userPurchases.edit().push_back(nullptr); // as a damaged message may have it
    // The null entry is dropped on the way, so the copy has two rows. This comes before the reads
    // for tomorrow, which set the daily count to 0.
    const auto copy = roundTrip(*SynchronizerMem::Clone(info));
    EXPECT_EQ(copy->userPurchases.size(), 2u);
    EXPECT_EQ(copy->findUserPurchase("daily")->count, 3);
    EXPECT_EQ(copy->findUserPurchase("Daily"), nullptr);

    EXPECT_EQ(info.GetUserPurchaseCount(tomorrow, daily), 0);
    EXPECT_EQ(purchase->count, 0);
    EXPECT_EQ(info.GetUserPurchaseCount(tomorrow, once), 1);
}

} // namespace
} // namespace game
