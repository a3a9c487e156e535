/*
 * Checks the way from numbers to text and back: plain forms, numeric formats, strict parsing and
 * the filling of places in a text. Formatting rounds the decimal digits that a type can show, not
 * its exact binary value. Parsing tells malformed text from a number that is out of range by the
 * type of exception.
 */
#include "core/text/NumberText.h"

#include <gtest/gtest.h>

#include <limits>

#include "core/generic/Exception.h"
#include "core/text/Format.h"

namespace game {
namespace {

TEST(NumberText, PlainForms) {
    EXPECT_EQ(toText(std::numeric_limits<int64_t>::min()), "-9223372036854775808");
    EXPECT_EQ(toText(std::numeric_limits<uint64_t>::max()), "18446744073709551615");
    EXPECT_EQ(toText(0.1f), "0.1");
    EXPECT_EQ(toText(1234567.0f), "1234567");
    // A float shows at most seven digits, a double fifteen, so the eighth digit here is rounded
    // away.
    EXPECT_EQ(toText(12345678.0f), "1.234568E+07");
    EXPECT_EQ(toText(0.00001f), "1E-05");
    EXPECT_EQ(toText(-0.0f), "0");
    EXPECT_EQ(toText(1.0 / 3), "0.333333333333333");
    EXPECT_EQ(toText(std::numeric_limits<float>::quiet_NaN()), "NaN");
    EXPECT_EQ(toText(true), "True");
    EXPECT_EQ(toText("a text"), "a text");
}

struct Case {
    Decimal value;
    const char* format;
    const char* text;
};

TEST(NumberText, Formats) {
    // 1.005f is stored slightly below 1.005 but gives 1.01, since it is first taken as seven
    // digits and halves round away from zero. Commas right before the point or the end divide by a
    // thousand each: "0," makes 1235 of 1234567, while commas after the point do not scale. The
    // section is chosen after rounding, so -0.04 with one decimal uses the third, for zero; an
    // empty second section leaves negative numbers to the first.
    const Case cases[] = {
        {2.5f, "F0", "3"},
        {1.005f, "F2", "1.01"},
        {-0.04f, "F1", "0.0"},
        {0.05f, "F1", "0.1"},
        {9.96f, "F1", "10.0"},
        {324265.25f, "F1", "324265.3"}, // eight digits, of which seven count
        {1234567, "N0", "1,234,567"},
        {-1234.5, "n2", "-1,234.50"},
        {7, "D3", "007"},
        {-7, "D3", "-007"},
        {255, "X4", "00FF"},
        {255, "x", "ff"},
        {0.125f, "P1", "12.5 %"},
        {5, "00", "05"},
        {0, "###,###", ""},
        {1234567, "###,###,###", "1,234,567"},
        {-12, "#,##0", "-12"},
        {1.5f, "0.##", "1.5"},
        {2, "0.##", "2"},
        {0.256, "0.0%", "25.6%"},
        {-3, "+0;-0;0", "-3"},
        {3, "+0;-0;0", "+3"},
        {0.5f, "#.#", ".5"},
        {1234567, "0,", "1235"},
        {1234567, "#,##0.0,,M", "1,234,567.0M"},
        {1234567890, "#,##0,,.0M", "1,234.6M"},
        {12, R"(\#0\\'0;#'"%")", R"(#12\0;#%)"},
        {5551234, "###-####", "555-1234"},
        {-0.04f, "0.0;(0.0);none", "none"},
        {-2, "0;;none", "-2"},
        {12345.678f, "G3", "1.23E+04"},
        {1e30, "F0", "1000000000000000000000000000000"},
    };
    for (const Case& c : cases) EXPECT_EQ(c.value.text(c.format), c.text) << c.format;
}

TEST(NumberText, ParsesWholeTextsOnly) {
    EXPECT_EQ(parse<int32_t>(" -12 "), -12);
    EXPECT_EQ(parse<float>("1.5"), 1.5f);
    EXPECT_EQ(parse<double>("+2e3"), 2000.0);
    EXPECT_TRUE(parse<bool>("TRUE"));
    for (const char* text : {"", "x", "1x", "1,5", "0x10", "+-1"}) {
        EXPECT_THROW(parse<int32_t>(text), FormatException) << text;
    }
    // The text is a proper number, just one above the largest int32_t.
    EXPECT_THROW(parse<int32_t>("2147483648"), OverflowException);
    EXPECT_THROW(parse<uint32_t>("-1"), OverflowException);
}

TEST(Format, FillsPlaces) {
    // A positive width aligns right, a negative one left. Width counts characters, not bytes, so é
    // gets two blanks.
    EXPECT_EQ(format("{1}/{0:F1} {{x}} {2,4}|{2,-3}|{3,3}", 2.25f, "a", 7, std::string("é")),
              "a/2.3 {x}    7|7  |  é");
}

TEST(Format, RefusesMalformedTexts) {
    // Only one argument is given, so {1} has nothing to refer to. Excessive widths and precisions
    // are refused too.
    for (const char* text : {"{", "}", "{0", "{}", "{x}", "{1}", "{-1}", "{0,x}", "{0,99999}", "{0:F1000}"}) {
        EXPECT_THROW(format(text, 1), FormatException) << text;
    }
}

} // namespace
} // namespace game
