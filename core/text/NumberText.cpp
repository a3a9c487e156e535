/*
 * Writes numbers as text and reads them back. A Decimal holds digits_ without a point and point_,
 * the count of digits before the point, so 0.0025 is "25" with -2; zero has no digits. text is the
 * way in and picks general, standard or pattern by the format; these round a copy where needed and
 * write it through integerPart and fraction. partsOf, PatternShape and patternPart all read a
 * pattern with takeSign and so agree on what is quoted. The numeric tryParse overloads share
 * parseNumber, and exactText checks that a text reads back as its number.
 */
#include "core/text/NumberText.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <utility>
#include <vector>

#include "core/generic/Exception.h"
#include "core/text/TextUtil.h"

namespace game {

namespace {

// A format may ask for any number of digits; nobody reads more than these.
constexpr int maxPrecision = 99;

std::string withGroups(const std::string& digits) {
    std::string result;
    for (std::size_t i = 0; i < digits.size(); ++i) {
        if (i != 0 && (digits.size() - i) % 3 == 0) result += ',';
        result += digits[i];
    }
    return result;
}

void padLeft(std::string& digits, int width) {
    // Compared as int, for width is -1 when the format names no precision; as an unsigned value
    // that would be huge.
    if (static_cast<int>(digits.size()) < width) digits.insert(0, width - digits.size(), '0');
}

// One sign of a pattern: a place for a digit (0 or #), one of ".,%;", or any text that is written as it
// stands. Quotes, and a backslash before a single character, make such a text of the others.
struct PatternSign {
    // For a quoted or escaped text this is the quote or backslash itself, so that a "0" or ";"
    // inside is not taken for a place or a divider.
    char kind;
    std::string_view text;
};

// Takes it off the pattern's front.
PatternSign takeSign(std::string_view& pattern) {
    // Needs a pattern that is not empty, which the loops of the callers check. For "'m2'0" the
    // sign has the text m2, and four characters are taken.
    PatternSign sign{pattern[0], pattern.substr(0, 1)};
    std::size_t length = 1;
    if (sign.kind == '\\') {
        sign.text = pattern.substr(1, 1);
        length = 2;
    } else if (sign.kind == '\'' || sign.kind == '"') {
        sign.text = pattern.substr(1, pattern.find(sign.kind, 1) - 1);
        length = sign.text.size() + 2;
    }
    pattern.remove_prefix(std::min(length, pattern.size()));
    return sign;
}

// The parts of the pattern for positive numbers, negative ones and zero.
std::vector<std::string_view> partsOf(std::string_view pattern) {
    // Each part starts as an empty view at its place in the pattern, not just as an empty text,
    // because the line that extends it needs that address. "0;;z" gives "0", "" and "z".
    std::vector<std::string_view> parts{pattern.substr(0, 0)};
    while (!pattern.empty()) {
        if (takeSign(pattern).kind == ';') {
            parts.push_back(pattern.substr(0, 0));
        } else {
            parts.back() = {parts.back().data(), pattern.data()};
        }
    }
    return parts;
}

// What a part of a pattern asks for.
struct PatternShape {
    int placesBefore = 0, placesAfter = 0; // for digits, on each side of the point
    int zerosBefore = 0, zerosAfter = 0;   // those that are filled in any case
    int shift = 0;                         // how many places the point moves to the right
    bool groups = false;

    explicit PatternShape(std::string_view part) {
        bool afterPoint = false;
        int commas = 0; // behind the last digit: thousands, millions
        while (!part.empty()) {
            const char kind = takeSign(part).kind;
            if (kind == '%') shift += 2;
            if (kind == '.') afterPoint = true;
            if (kind == ',' && !afterPoint && placesBefore > 0) ++commas;
            if (kind != '0' && kind != '#') continue;
            if (afterPoint) {
                ++placesAfter;
                if (kind == '0') zerosAfter = placesAfter;
            } else {
                ++placesBefore;
                if (kind == '0' || zerosBefore > 0) ++zerosBefore;
                // A comma between digits asks for groups, and exchange clears the count so that
                // only commas behind the last digit scale: "#,##0" groups, while "0,," turns
                // 1234567 into 1.
                groups |= std::exchange(commas, 0) > 0;
            }
        }
        shift -= 3 * commas;
    }
};

} // namespace

Decimal::Decimal(bool negative, uint64_t magnitude) : negative_(negative) {
    if (magnitude == 0) return;
    digits_ = std::to_string(magnitude);
    point_ = static_cast<int>(digits_.size());
}

Decimal::Decimal(double value, int significant) : significant_(significant) {
    if (std::isnan(value)) {
        special_ = "NaN";
        return;
    }
    if (std::isinf(value)) {
        special_ = value < 0 ? "-Infinity" : "Infinity";
        return;
    }
    if (value == 0) return;

    // With enough digits to tell a half: the C library would round that to an even digit.
    char buffer[48];
    // Two characters in front, significant + 20 digits, up to five for the exponent and the
    // closing zero byte: the buffer holds this for a significant of up to 20.
    std::snprintf(buffer, sizeof buffer, "%.*e", significant + 20, std::fabs(value)); // d.ddde+xx
    const std::string_view text(buffer);
    const std::size_t exponent = text.find('e');
    for (char c : text.substr(0, exponent)) {
        if (c >= '0' && c <= '9') digits_ += c;
    }
    // The exponent counts from behind the first digit, point_ from before it, hence the 1: 2.5e-03
    // gives -2.
    point_ = std::atoi(buffer + exponent + 1) + 1;
    negative_ = value < 0;
    *this = roundedToDigits(significant);
}

Decimal Decimal::roundedToDigits(int count) const {
    Decimal result = *this;
    if (count >= static_cast<int>(digits_.size())) return result;
    // One digit decides, and halves go away from zero. A count of 0 may still round up: 0.05 to
    // one decimal is "5" with count 0 and becomes "1", that is 0.1. Below 0 the number is too
    // small and becomes zero.
    const bool up = count >= 0 && digits_[count] >= '5';
    result.digits_.resize(std::max(count, 0));
    if (up) {
        int i = count - 1;
        // A carry runs through the nines: "996" to two digits becomes "00" and then "100" with the
        // point moved, so 9.96 gives 10.
        for (; i >= 0 && result.digits_[i] == '9'; --i) result.digits_[i] = '0';
        if (i >= 0) {
            ++result.digits_[i];
        } else {
            result.digits_.insert(0, 1, '1');
            ++result.point_;
        }
    }
    result.digits_.erase(result.digits_.find_last_not_of('0') + 1);
    if (result.digits_.empty()) {
        // Nothing left is a plain zero, without a minus: -0.001 as "F2" gives "0.00".
        result.point_ = 0;
        result.negative_ = false;
    }
    return result;
}

Decimal Decimal::rounded(int decimals) const {
    return roundedToDigits(point_ + decimals);
}

std::string Decimal::integerPart(int minDigits) const {
    std::string result = digits_.substr(0, std::max(point_, 0));
    if (point_ > static_cast<int>(result.size())) result.append(point_ - result.size(), '0');
    padLeft(result, minDigits);
    return result;
}

std::string Decimal::fraction(int decimals) const {
    std::string result;
    for (int i = 0; i < decimals; ++i) {
        const int at = point_ + i;
        // Places outside digits_ are zeros, before it as well: 0.05 is "5" with point_ -1, so the
        // first place is 0 and the second 5.
        result += at >= 0 && at < static_cast<int>(digits_.size()) ? digits_[at] : '0';
    }
    return result;
}

std::string Decimal::general(int significant) const {
    const Decimal value = significant > 0 ? roundedToDigits(significant) : *this;
    if (value.digits_.empty()) return "0";
    const std::string sign = value.negative_ ? "-" : "";
    const int exponent = value.point_ - 1;
    const int count = static_cast<int>(value.digits_.size());
    // A significant of 0 asks for all digits and no exponent. Otherwise 0.0001 is still written
    // out, 0.00001 gives "1E-05", and 1234567 with "G3" gives "1.23E+06".
    if (significant == 0 || (exponent >= -4 && exponent < significant)) {
        std::string text = sign + value.integerPart(1);
        if (count > value.point_) text += '.' + value.fraction(count - value.point_);
        return text;
    }
    std::string text = sign + value.digits_.substr(0, 1);
    if (count > 1) text += '.' + value.digits_.substr(1);
    std::string power = std::to_string(std::abs(exponent));
    padLeft(power, 2);
    return text + (exponent < 0 ? "E-" : "E+") + power;
}

std::string Decimal::standard(char kind, int precision) const {
    const int decimals = precision < 0 ? 2 : precision;
    switch (kind) {
        case 'F':
        case 'N':
        case 'P': {
            Decimal value = *this;
            // Percent by moving the point, which loses no digits: 0.256 gives "25.60 %". A zero
            // keeps its point, else integerPart would write "00".
            if (kind == 'P' && !digits_.empty()) value.point_ += 2;
            value = value.rounded(decimals);
            std::string whole = value.integerPart(1);
            if (kind != 'F') whole = withGroups(whole);
            std::string text = (value.negative_ ? "-" : "") + whole;
            if (decimals > 0) text += '.' + value.fraction(decimals);
            return kind == 'P' ? text + " %" : text;
        }
        case 'D':
            if (significant_ != 0) break;
            return (negative_ ? "-" : "") + integerPart(std::max(precision, 1));
        case 'G':
        case 'R':
            return general(precision > 0 ? precision : significant_);
        default:
            break;
    }
    throw FormatException("Format specifier was invalid.");
}

// The number as the part writes it: already in its scale, and rounded to the part's places.
std::string Decimal::patternPart(std::string_view part, bool sign) const {
    const PatternShape shape(part);
    const std::string whole = integerPart(shape.zerosBefore);
    // Zeros at the end that the pattern only allows are dropped: 2.5 in "0.0##" has "500" and
    // keeps "5".
    std::string decimals = fraction(shape.placesAfter);
    while (std::ssize(decimals) > shape.zerosAfter && decimals.back() == '0') decimals.pop_back();

    std::string text = sign && negative_ ? "-" : "";
    std::size_t wholeLeft = whole.size(), places = shape.placesBefore, decimalsWritten = 0;
    // Writes whole digits until rest of them are left. "0-0" has two places, so 12345 writes 1234
    // at the first and 5 at the second.
    const auto writeWhole = [&](std::size_t rest) {
        while (wholeLeft > rest) {
            text += whole[whole.size() - wholeLeft--];
            if (shape.groups && wholeLeft > 0 && wholeLeft % 3 == 0) text += ',';
        }
    };
    bool afterPoint = false;
    while (!part.empty()) {
        const PatternSign next = takeSign(part);
        if (next.kind == '0' || next.kind == '#') {
            // The first place takes all digits that have none of their own.
            if (!afterPoint) {
                writeWhole(--places);
            } else if (decimalsWritten < decimals.size()) {
                text += decimals[decimalsWritten++];
            }
        } else if (next.kind == '.') {
            writeWhole(0);
            if (!afterPoint && !decimals.empty()) text += '.';
            afterPoint = true;
        } else if (next.kind != ',') {
            text += next.text;
        }
    }
    return text;
}

std::string Decimal::pattern(std::string_view format) const {
    const std::vector<std::string_view> parts = partsOf(format);
    // Part 2 is for zero, 1 for negative numbers, 0 for the others and in place of a part that is
    // absent or empty.
    std::size_t used = digits_.empty() ? 2 : negative_ ? 1 : 0;
    if (used >= parts.size() || parts[used].empty()) used = 0;

    const PatternShape shape(parts[used]);
    Decimal value = *this;
    if (!digits_.empty()) value.point_ += shape.shift;
    value = value.rounded(shape.placesAfter);
    // Rounding may give a zero, which has its own part: it goes through pattern once more and,
    // having no digits, ends there. A part for negative numbers brings its own sign, so only part
    // 0 gets the minus.
    const bool becameZero = value.digits_.empty() && !digits_.empty();
    return becameZero ? value.pattern(format) : value.patternPart(parts[used], used == 0);
}

std::string Decimal::text(std::string_view format) const {
    if (!special_.empty()) return special_;
    if (format.empty()) return general(significant_);

    const char kind = format[0] >= 'a' ? static_cast<char>(format[0] - 'a' + 'A') : format[0];
    int precision = -1;
    // One letter, alone or with a number, is a standard format; other texts are patterns, such as
    // "0.0". precision stays -1 for a letter alone.
    if (kind >= 'A' && kind <= 'Z' && (format.size() == 1 || tryParse(format.substr(1), precision))) {
        if (precision > maxPrecision) throw FormatException("Format specifier was invalid.");
        if (kind != 'X') return standard(kind, precision);
        if (significant_ != 0 || negative_) throw FormatException("Format specifier was invalid.");
        char buffer[20];
        const uint64_t value = digits_.empty() ? 0 : parse<uint64_t>(integerPart(1));
        std::snprintf(buffer, sizeof buffer, format[0] == 'X' ? "%llX" : "%llx",
                      static_cast<unsigned long long>(value));
        std::string text = buffer;
        padLeft(text, precision);
        return text;
    }
    return pattern(format);
}

namespace {

template <class T>
bool parseNumber(std::string_view text, T& value) {
    // Set before all checks, so a failed call leaves 0 and not the old value.
    value = 0;
    text = trim(text);
    // from_chars knows no plus. In "+-5" it is kept, so that from_chars refuses the text instead
    // of reading -5.
    if (text.starts_with('+') && text.size() > 1 && text[1] != '-') text.remove_prefix(1);
    if (std::unsigned_integral<T> && text.starts_with('-')) return false;
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    value = number;
    return true;
}

template <class T>
std::string exactText(T value) {
    std::string text = toText(value);
    T read = 0;
    // NaN is unequal to itself and so takes this way too. to_chars writes the shortest text that
    // reads back as the same value.
    if (!tryParse(text, read) || read != value) {
        char buffer[40];
        text.assign(buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr);
    }
    return text;
}

} // namespace

std::string toExactText(float value) {
    return exactText(value);
}
std::string toExactText(double value) {
    return exactText(value);
}

bool tryParse(std::string_view text, int8_t& value) {
    return parseNumber(text, value);
}
bool tryParse(std::string_view text, uint8_t& value) {
    return parseNumber(text, value);
}
bool tryParse(std::string_view text, int16_t& value) {
    return parseNumber(text, value);
}
bool tryParse(std::string_view text, uint16_t& value) {
    return parseNumber(text, value);
}
bool tryParse(std::string_view text, int32_t& value) {
    return parseNumber(text, value);
}
bool tryParse(std::string_view text, uint32_t& value) {
    return parseNumber(text, value);
}
bool tryParse(std::string_view text, int64_t& value) {
    return parseNumber(text, value);
}
bool tryParse(std::string_view text, uint64_t& value) {
    return parseNumber(text, value);
}
bool tryParse(std::string_view text, float& value) {
    return parseNumber(text, value);
}
bool tryParse(std::string_view text, double& value) {
    return parseNumber(text, value);
}

bool tryParse(std::string_view text, bool& value) {
    text = trim(text);
    // An unreadable text leaves false as well; only the returned value tells it from a written
    // "false".
    value = equalsIgnoreCase(text, "true");
    return value || equalsIgnoreCase(text, "false");
}

void throwUnreadableNumber(std::string_view text, bool integer) {
    std::string_view digits = trim(text);
    if (digits.starts_with('-') || digits.starts_with('+')) digits.remove_prefix(1);
    // Digits alone are taken to have failed by their range: "300" for a uint8_t, or "-5" for an
    // unsigned type, gives the overflow.
    if (integer && !digits.empty() && digits.find_first_not_of("0123456789") == std::string_view::npos) {
        throw OverflowException("Value was either too large or too small: " + std::string(text));
    }
    throw FormatException("Input string was not in a correct format: \"" + std::string(text) + "\"");
}

} // namespace game
