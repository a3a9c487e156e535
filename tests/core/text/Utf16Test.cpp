/*
 * Checks the conversion between UTF-8 and UTF-16, and that malformed input yields U+FFFD instead
 * of failing.
 */
#include "core/text/Utf16.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(Utf16, ConvertsBothWays) {
    const std::string text = "a\u00e4\uac00\U0001F600";
    EXPECT_EQ(toUtf16(text), u"a\u00e4\uac00\U0001F600");
    EXPECT_EQ(toUtf8(toUtf16(text)), text);
    // The length counts UTF-16 units: one for each of the first three characters and two for the
    // surrogate pair of the last.
    EXPECT_EQ(utf16Length(text), 5);
}

TEST(Utf16, MalformedBytesBecomeReplacements) {
    EXPECT_EQ(toUtf16("\xC0\x80z"), u"\uFFFD\uFFFDz");         // overlong
    EXPECT_EQ(toUtf16("\xE2\x82"), u"\uFFFD\uFFFD");           // cut off
    EXPECT_EQ(toUtf16("\xED\xA0\x80"), u"\uFFFD\uFFFD\uFFFD"); // a lone surrogate
    EXPECT_EQ(toUtf8(std::u16string(1, u'\xD800')), "\uFFFD");
}

} // namespace
} // namespace game
