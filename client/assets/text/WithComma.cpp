/*
 * Writes whole numbers with commas and joins two of them into rates and ranges. The public
 * functions build on one helper that fills a buffer from its end. Apart from these, showsFraction
 * judges whether a float needs decimals.
 */
#include "client/assets/text/WithComma.h"

#include <algorithm>
#include <cmath>

namespace game {

static void append(std::string& text, int64_t val) {
    char digits[26];
    char* const end = std::end(digits);
    char* begin = end;
    // Negated as unsigned, since the lowest int64_t has no positive counterpart.
    uint64_t rest = val < 0 ? 0 - static_cast<uint64_t>(val) : static_cast<uint64_t>(val);
    // The first round runs even for 0, which gives "0"; 1234567 gives "1,234,567".
    for (int count = 0; count == 0 || rest != 0; ++count, rest /= 10) {
        if (count != 0 && count % 3 == 0) *--begin = ',';
        *--begin = static_cast<char>('0' + rest % 10);
    }
    if (val < 0) text += '-';
    text.append(begin, end);
}

std::string WithComma::Convert(int64_t val) {
    return ConvertWithPrefix({}, val);
}
std::string WithComma::ConvertWithPrefix(std::string_view prefix, int64_t val, std::string_view postfix) {
    std::string text(prefix);
    append(text, val);
    return text.append(postfix);
}
std::string WithComma::Rate(int64_t aval, int64_t bval, bool withSpace) {
    std::string text = ConvertWithPrefix({}, aval, withSpace ? " / " : "/");
    append(text, bval);
    return text;
}
std::string WithComma::Range(int64_t aval, int64_t bval, bool withSpace) {
    std::string text = ConvertWithPrefix({}, aval, withSpace ? " - " : "-");
    append(text, bval);
    return text;
}

bool showsFraction(float number) {
    const double size = std::fabs(number);
    if (!(size < 1e7)) return !std::isfinite(number); // "Infinity" is no whole number
    if (size == std::trunc(size)) return false;
    // For 12.5 this ends at 1e5: 1250000 leaves 50000, a fraction. For 1234567.5 it ends at 1, so
    // nothing is left.
    double one = 1e7; // in units of the seventh digit
    for (double limit = 1; limit <= size; limit *= 10) one /= 10;
    const double digits = std::round(size * one);
    return digits == 0 || std::fmod(digits, one) != 0;
}

} // namespace game
