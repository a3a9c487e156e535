/*
 * Checks how crystals of several kinds are totalled and spent over the two records given to
 * CashInfo. Spending goes through Character, Free, the paying platform and then, while crystals
 * are unified, other platforms, and reports what each gave and has left.
 */
#include "state/purse/CashInfo.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/settings/Platform.h"
#include "core/values/CashUseInfo.h"
#include "records/cash/CashSchema.h"
#include "records/team/TeamTable.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;
using enum Platform;

class CashInfoTest : public testing::Test {
protected:
    CashInfoTest() {
        info.Add(Character, 5);
        info.Add(Free, 3);
        info.Add(Android, 10);
        info.Add(iOS, 7);
    }
    // CrystalUnified is static, so a test that switches it off must not leave it so for the next.
    ~CashInfoTest() override { CashSchema::CrystalUnified = true; }

    TeamTable team;
    CashSchema cash;
    CashInfo info{team, cash};
};

TEST_F(CashInfoTest, SpendsFreeCrystalsFirstAndThoseOfOtherPlatformsLast) {
    EXPECT_EQ(info.GetTotalCash(Huawei), 25);
    CashUseInfo used;
    info.Use(Android, 20, &used);
    // An entry holds the kind, the amount used and the amount left: 5 + 3 + 10 + 2 = 20, of which
    // the first 8 were free.
    EXPECT_THAT(used.usedList, ElementsAre(FieldsAre(Character, 5, 0), FieldsAre(Free, 3, 0),
                                           FieldsAre(Android, 10, 0), FieldsAre(iOS, 2, 5)));
    EXPECT_EQ(used.totalUsed, 20);
    EXPECT_EQ(used.freeCashUsed, 8);
    EXPECT_EQ(used.realCashUsed, 12);
    EXPECT_EQ(cash.cash_ios, 5);
}

TEST_F(CashInfoTest, LeavesOtherPlatformsAloneUnlessTheyAreUnified) {
    CashSchema::CrystalUnified = false;
    EXPECT_EQ(info.GetTotalCash(Android), 18);
    EXPECT_EQ(info.GetTotalCash(None), 8);
    EXPECT_EQ(info.GetUnifiedTotalCash(), 25);
    info.Use(Android, 25, nullptr);
    // 25 were asked for, but 18 are within reach, and the call takes those without touching iOS.
    EXPECT_EQ(info.GetTotalCash(Android), 0);
    EXPECT_EQ(info.Get(iOS), 7);
}

TEST_F(CashInfoTest, ADebtIsPaidFromWhatIsSpentNext) {
    // 5 - 9 leaves -4. Spending 6 settles that first, so 10 must come from the others: 3 of Free
    // and 7 of Android. The debt is listed as -4 used, which keeps the total at 6.
    info.Add(Character, -9);
    EXPECT_EQ(info.GetTotalCash(Android), 16);
    CashUseInfo used;
    info.Use(Android, 6, &used);
    EXPECT_THAT(used.usedList,
                ElementsAre(FieldsAre(Character, -4, 0), FieldsAre(Free, 3, 0), FieldsAre(Android, 7, 3)));
    EXPECT_EQ(used.totalUsed, 6);
    EXPECT_EQ(info.GetTotalCash(Android), 10);
}

TEST_F(CashInfoTest, NothingComesFromNowhere) {
    CashUseInfo used;
    info.Use(Android, -5, &used);
    EXPECT_THAT(used.usedList, IsEmpty());
    const LogCapture log;
    info.Add(Standalone, 4);
    EXPECT_EQ(log.lines().size(), 1u);
    EXPECT_EQ(info.Get(Standalone), 0);
    EXPECT_EQ(info.GetUnifiedTotalCash(), 25);
}

} // namespace
} // namespace game
