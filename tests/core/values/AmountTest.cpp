#include "core/values/Amount.h"

#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(Amount, OnlyARateDependsOnTheBasis) {
    EXPECT_EQ(Amount::Rate(0.25f).calc(200), 50);
    EXPECT_EQ(Amount::Point(12).calc(200), 12);
    EXPECT_EQ((Amount{{}, 12}.calc(200)), 12);
    EXPECT_EQ(Amount::SameType(Amount::Rate(1), 0.5f), Amount::Rate(0.5f));
}

TEST(Amount, Texts) {
    EXPECT_EQ(Amount::Point(5).ToString(), "5.0");
    EXPECT_EQ(Amount::Point(12.34f).ToString(), "12.3");
    EXPECT_EQ(Amount::Rate(0.15f).ToString(), "15%");

    EXPECT_EQ(Amount::Point(2.5f).ToString2(2), "2.50");
    EXPECT_EQ(Amount::Rate(0.123f).ToString2(1), "12.3%");
    // Without decimals, 0.0001 is added before rounding.
    EXPECT_EQ(Amount::Point(2.4999f).ToString2(0), "3");
    EXPECT_EQ(Amount::Point(2.49f).ToString2(0), "2");
}

TEST(Amount, TypeTravelsBeforeTheValue) {
    EXPECT_EQ(bytesOf(Amount::Rate(0.5f)), "06 02 00 00 00 3F");
    EXPECT_EQ(*roundTrip(Amount::Rate(0.5f)), Amount::Rate(0.5f));
}

} // namespace
} // namespace game
