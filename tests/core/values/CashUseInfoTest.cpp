#include "core/values/CashUseInfo.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(CashUseInfo, KeepsFreeAndPaidApart) {
    CashUseInfo info;
    info.AddUsed(Platform{10000}, true, 5, 0);
    info.AddUsed(Platform{100}, false, 7, 3);
    EXPECT_EQ(info.totalUsed, 12);
    EXPECT_EQ(info.freeCashUsed, 5);
    EXPECT_EQ(info.realCashUsed, 7);
    ASSERT_EQ(info.usedList.size(), 2u);
    EXPECT_EQ(info.usedList[1].platform, Platform{100});
    EXPECT_EQ(info.usedList[1].used, 7);
    EXPECT_EQ(info.usedList[1].result, 3);
}

} // namespace
} // namespace game
