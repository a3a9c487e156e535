/*
 * Checks the number texts of WithComma: thousands separated by commas, prefixes, rates and ranges,
 * and whether a float needs its fraction shown.
 */
#include "client/assets/text/WithComma.h"

#include <gtest/gtest.h>

#include <limits>

namespace game {
namespace {

TEST(WithComma, SeparatesThousands) {
    using namespace WithComma;
    // Groups after the first keep their zeros: 2005 is 2,005, not 2,5. The smallest int64_t is
    // here because its positive counterpart does not fit the type, so plain negation would
    // overflow.
    const std::pair<std::string, const char*> cases[] = {
        {Convert(0), "0"},
        {Convert(999), "999"},
        {Convert(1000), "1,000"},
        {Convert(2005), "2,005"},
        {Convert(-1005), "-1,005"},
        {Convert(1234567), "1,234,567"},
        {Convert(std::numeric_limits<int64_t>::max()), "9,223,372,036,854,775,807"},
        {Convert(std::numeric_limits<int64_t>::min()), "-9,223,372,036,854,775,808"},
        {ConvertWithPrefix("+", 42000, " EXP"), "+42,000 EXP"},
        {Rate(1500, 20000, true), "1,500 / 20,000"},
        {Rate(1500, 20000, false), "1,500/20,000"},
        {Range(10, 2000, true), "10 - 2,000"},
        {Range(-5, 5, false), "-5-5"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST(WithComma, WholeNumbersShowNoFraction) {
    // 2.0000002f is stored as about 2.00000024, one float step above 2, and still counts as whole.
    // 3e9f and 1e30f exceed a 32-bit integer.
    for (const float whole : {0.0f, -3.0f, 1500.0f, 9999999.0f, 20000000.0f, 3e9f, 1e30f, 2.0000002f})
        EXPECT_FALSE(showsFraction(whole)) << whole;
    // Small values are fractions however close to zero they are, so a fixed tolerance would not
    // do.
    for (const float number : {0.5f, -0.3f, 2.5f, 1234.567f, 0.00001f, 1e-30f, 1.000001f})
        EXPECT_TRUE(showsFraction(number)) << number;
}

} // namespace
} // namespace game
