#include "core/values/Tuple2.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"

namespace game {
namespace {

TEST(Tuple2, TextForm) {
    EXPECT_EQ(Tuple2("3,-4"), Tuple2(3, -4));
    EXPECT_EQ(Tuple2("3,4,5"), Tuple2(3, 4));
    EXPECT_EQ(Tuple2(3, -4).ToString(), "3,-4");
    EXPECT_THROW(Tuple2("3"), FormatException);
    EXPECT_THROW(Tuple2("3,x"), FormatException);
}

} // namespace
} // namespace game
