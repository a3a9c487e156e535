#include "core/text/NumberText.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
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
    if (static_cast<int>(digits.size()) < width) digits.insert(0, width - digits.size(), '0');
}

// What a part of a pattern, such as "#,##0.00%", asks for.
struct PatternShape {
    int zerosBefore = 0;                 // digits before the point, at least
    int zerosAfter = 0, placesAfter = 0; // behind it, at least and at most
    bool groups = false, percent = false;
    std::size_t endBefore = 0; // behind the last place before the point; 0 for none

    explicit PatternShape(std::string_view part);
};

PatternShape::PatternShape(std::string_view part) {
    bool afterPoint = false, digitSeen = false;
    for (std::size_t i = 0; i < part.size(); ++i) {
        const char c = part[i];
        if (c == '0' || c == '#') {
            digitSeen = true;
            if (afterPoint) {
                ++placesAfter;
                if (c == '0') zerosAfter = placesAfter;
            } else {
                endBefore = i + 1;
                if (c == '0' || zerosBefore > 0) ++zerosBefore;
            }
        } else if (c == '.') {
            afterPoint = true;
        } else if (c == ',' && !afterPoint && digitSeen) {
            groups = groups || part.find_first_of("0#", i) < part.find('.', i);
        } else if (c == '%') {
            percent = true;
        }
    }
}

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

    char buffer[40];
    std::snprintf(buffer, sizeof buffer, "%.*e", significant - 1, std::fabs(value)); // d.ddde+xx
    const std::string_view text(buffer);
    const std::size_t exponent = text.find('e');
    for (char c : text.substr(0, exponent)) {
        if (c >= '0' && c <= '9') digits_ += c;
    }
    point_ = std::atoi(buffer + exponent + 1) + 1;
    negative_ = value < 0;
    digits_.erase(digits_.find_last_not_of('0') + 1);
}

Decimal Decimal::roundedToDigits(int count) const {
    Decimal result = *this;
    if (count >= static_cast<int>(digits_.size())) return result;
    const bool up = count >= 0 && digits_[count] >= '5';
    result.digits_.resize(std::max(count, 0));
    if (up) {
        int i = count - 1;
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

std::string Decimal::patternPart(std::string_view part, bool sign) const {
    const PatternShape shape(part);
    Decimal value = *this;
    if (shape.percent && !digits_.empty()) value.point_ += 2;
    value = value.rounded(shape.placesAfter);
    std::string whole = value.integerPart(shape.zerosBefore);
    if (shape.groups) whole = withGroups(whole);
    std::string decimals = value.fraction(shape.placesAfter);
    while (static_cast<int>(decimals.size()) > shape.zerosAfter && decimals.back() == '0')
        decimals.pop_back();

    std::string text = sign && value.negative_ ? "-" : "";
    bool wholeWritten = false, decimalsWritten = false;
    for (std::size_t i = 0; i < part.size(); ++i) {
        const char c = part[i];
        const bool before = i < shape.endBefore;
        if (c == '0' || c == '#' || (c == ',' && before)) {
            if (before && !wholeWritten) {
                text += whole;
                wholeWritten = true;
            }
        } else if (c == '.') {
            if (!wholeWritten) text += whole;
            wholeWritten = true;
            if (!decimals.empty() && !decimalsWritten) text += '.' + decimals;
            decimalsWritten = true;
        } else if (c != '\'' && c != '"' && c != ',') {
            text += c;
        }
    }
    return text;
}

std::string Decimal::pattern(std::string_view format) const {
    const std::vector<std::string_view> parts = split(format, ';');
    if (digits_.empty() && parts.size() > 2) return patternPart(parts[2], false);
    if (negative_ && parts.size() > 1 && !parts[1].empty()) return patternPart(parts[1], false);
    return patternPart(parts[0], true);
}

std::string Decimal::text(std::string_view format) const {
    if (!special_.empty()) return special_;
    if (format.empty()) return general(significant_);

    const char kind = format[0] >= 'a' ? static_cast<char>(format[0] - 'a' + 'A') : format[0];
    int precision = -1;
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
    value = 0;
    text = trim(text);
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
    value = equalsIgnoreCase(text, "true");
    return value || equalsIgnoreCase(text, "false");
}

void throwUnreadableNumber(std::string_view text, bool integer) {
    std::string_view digits = trim(text);
    if (digits.starts_with('-') || digits.starts_with('+')) digits.remove_prefix(1);
    if (integer && !digits.empty() && digits.find_first_not_of("0123456789") == std::string_view::npos) {
        throw OverflowException("Value was either too large or too small: " + std::string(text));
    }
    throw FormatException("Input string was not in a correct format: \"" + std::string(text) + "\"");
}

} // namespace game
