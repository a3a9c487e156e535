/*
 * Checks the text helpers on literal input and output: lists joined or appended with separators,
 * byte counts shown in the largest fitting unit, and digits grouped in threes. The cases lean on
 * the edges, such as empty lists, enum values without a name and the ends of the 64-bit range.
 */
#include "core/text/StringExtention.h"

#include <gtest/gtest.h>

#include <limits>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"

namespace game {
namespace {

using namespace StringExtention;

GAME_ENUM(Grade, None, C, B)

struct Cell {
    int x, y;
    std::string ToString() const { return format("({0}:{1})", x, y); }
};

TEST(StringExtention, JoinsElementsOfEveryKind) {
    EXPECT_EQ(JoinStr(List<std::string>(), ",", "none"), "none");
    EXPECT_EQ(JoinStr(List<std::string>{"a", "", "b"}, ", ", "none"), "a, , b");
    EXPECT_EQ(JoinStr(std::vector<uint64_t>{18446744073709551615u, 0}, "/"), "18446744073709551615/0");
    // Grade has no enumerator for 7, so the number itself is written in place of a name.
    EXPECT_EQ(JoinStr(std::vector{Grade::B, Grade{7}}, " "), "B 7");
    EXPECT_EQ(JoinStr(std::vector<Cell>{{1, 2}, {3, 4}}, ""), "(1:2)(3:4)");
}

TEST(StringExtention, SizesStayBelowAThousandOfTheirUnit) {
    const struct {
        int64_t bytes;
        int decimals;
        const char* text;
    } cases[] = {
        {0, 1, "0.0 bytes"},
        {999, 0, "999 bytes"},
        {1000, 1, "1.0 KB"},
        {1023, 1, "1.0 KB"},
        {1536, 2, "1.50 KB"},
        {1000 * 1024 - 1, 1, "1.0 MB"},
        {1000 * 1024 - 1, 3, "999.999 KB"},
        {1048576, 1, "1.0 MB"},
        {-2048, 3, "-2.0 KB"},
        {std::numeric_limits<int64_t>::min(), 1, "-8.0 EB"},
    };
    for (const auto& c : cases) EXPECT_EQ(SizeSuffix(c.bytes, c.decimals), c.text);
    EXPECT_THROW(SizeSuffix(1, -1), ArgumentException);
}

TEST(StringExtention, GroupsThousands) {
    EXPECT_EQ(Cst(0), "");
    EXPECT_EQ(Cst(-1234567), "-1,234,567");
    EXPECT_EQ(Cst(std::numeric_limits<int64_t>::max()), "9,223,372,036,854,775,807");
}

TEST(StringExtention, AppendsListsInLines) {
    std::string text = ">";
    // A separator follows each element, even the last, and a line break comes after every second
    // one.
    AppendList(text, {"a", "b", "c", "d", "e"}, 2);
    EXPECT_EQ(text, ">a, b, \nc, d, \ne, ");
    text = ">";
    AppendListLine(text, {"a", "b"}, ';');
    EXPECT_EQ(text, ">a;b");
}

} // namespace
} // namespace game
