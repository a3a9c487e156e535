/*
 * Checks the state that a purchase shows, when it may be cancelled and whom it belongs to. The
 * state is worked out from two stored numbers, progress and voidedType, and the table goes through
 * their combinations. The other tests vary one condition at a time around a purchase that passes.
 */
#include "records/cash/PurchaseInfoSchema.h"

#include <gtest/gtest.h>

#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(PurchaseInfoSchema, ShowsThePlayerOneStateOfTwo) {
    using enum PurchaseState;
    // The last value, 5, belongs to no known progress and has to give Unknown unless voidedType
    // decides alone.
    constexpr int32_t progresses[] = {-1, 0, 1, 2, 1000, 5};
    // One row for each voidedType; the arrays run parallel to progresses, and an empty {} means
    // false throughout.
    const struct {
        int32_t voidedType;
        PurchaseState states[6]; // for each progress
        bool canBeConfirmed[6];
    } cases[] = {
        {0,
         {Canceled, WaitingForReceipt, ReadyForConfirm, Confirmed, ErrorUserNotify, Unknown},
         {true, false, true, false, false, false}},
        {1, {Canceled, Canceled, Canceled, Voided, Canceled, Unknown}, {}},
        {2, {Confirmed, Confirmed, Confirmed, Confirmed, Confirmed, Confirmed}, {}},
        {3, {Confirmed, Confirmed, Confirmed, Confirmed, Confirmed, Confirmed}, {}},
        {4, {Unknown, Unknown, Unknown, Unknown, Unknown, Unknown}, {}},
    };
    // With voidedType 1 only a confirmed purchase becomes Voided; 2 and 3 show Confirmed whatever
    // the progress, and 4 shows Unknown.
    for (const auto& [voidedType, states, canBeConfirmed] : cases) {
        for (int i = 0; i < 6; ++i) {
            SCOPED_TRACE(testing::Message() << voidedType << " " << progresses[i]);
            PurchaseInfoSchema purchase;
            purchase.voidedType = voidedType;
            purchase.progress = progresses[i];
            EXPECT_EQ(purchase.GetState(), states[i]);
            EXPECT_EQ(purchase.CanBeConfirmed(), canBeConfirmed[i]);
            EXPECT_EQ(purchase.IsPurchasing(),
                      states[i] == WaitingForReceipt || states[i] == ReadyForConfirm);
        }
    }
}

TEST(PurchaseInfoSchema, CanBeCancelledOnceItsReceiptIsLate) {
    const DateTimeOffset now = TestClock::utc(2024, 3, 15);
    const TestClock clock(now);
    PurchaseInfoSchema purchase;
    // Exactly 3600 seconds is late enough; one second less, in the next step, is not.
    purchase.createTime = TimeUtil::ToUSec(now) - 3600;
    EXPECT_TRUE(purchase.IsCancelable());
    purchase.createTime += 1;
    EXPECT_FALSE(purchase.IsCancelable());
    // An unsigned difference would turn -2 into a huge age, so a time ahead of the clock needs its
    // own case.
    purchase.createTime = TimeUtil::ToUSec(now) + 2; // by a clock that is ahead
    EXPECT_FALSE(purchase.IsCancelable());

    // This is old enough by far, so the refusal below must come from the progress.
    purchase.createTime = 0;
    purchase.progress = static_cast<int32_t>(ePurchaseProgress::ReadyForConfirm);
    EXPECT_FALSE(purchase.IsCancelable());
}

TEST(PurchaseInfoSchema, BelongsToOneDeviceAccountAndCharacter) {
    PurchaseInfoSchema purchase;
    purchase.deviceId = "phone";
    purchase.userNid = 3;
    purchase.teamId = 5;
    purchase.storeId = "gold1";
    EXPECT_TRUE(purchase.Check("phone", 3, 5, "gold1"));
    EXPECT_FALSE(purchase.Check("Phone", 3, 5, "gold1"));
    // The account is 3 and the character 5, so a check that mixed up the two would fail here or on
    // the next line.
    EXPECT_FALSE(purchase.Check("phone", 5, 5, "gold1"));
    EXPECT_FALSE(purchase.Check("phone", 3, 3, "gold1"));
    EXPECT_FALSE(purchase.Check("phone", 3, 5, "gold2"));
}

} // namespace
} // namespace game
