#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

namespace game {

// Numbers as texts, the same on every device whatever its locale.

// A number as its decimal digits, ready to be written in any form. Floats carry 7 significant digits,
// doubles 15.
class Decimal {
public:
    Decimal(std::integral auto value) : Decimal(value < 0, magnitude(value)) {}
    Decimal(float value) : Decimal(value, 7) {}
    Decimal(double value) : Decimal(value, 15) {}

    // Without a format, the number's plain text: "1.5", "1E+07", "NaN".
    //
    // Formats: F2, N2 (with groups of three), D2 (at least that many digits), X2, G4, P1, or a pattern of
    // 0 and #, "." and ",", such as "00", "0.##" and "#,##0", with up to three parts for positive, negative
    // and zero separated by ";". Halves round away from zero.
    std::string text(std::string_view format = {}) const;

private:
    Decimal(bool negative, uint64_t magnitude);
    Decimal(double value, int significant);

    static uint64_t magnitude(std::integral auto value) {
        return value < 0 ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value);
    }

    Decimal rounded(int decimals) const;
    Decimal roundedToDigits(int count) const;
    std::string integerPart(int minDigits) const;
    std::string fraction(int decimals) const;
    std::string general(int significant) const;
    std::string standard(char kind, int precision) const;
    std::string pattern(std::string_view format) const;
    std::string patternPart(std::string_view part, bool sign) const;

    // The value is 0.digits * 10^point; no digits for zero.
    std::string digits_;
    int point_ = 0;
    bool negative_ = false;
    int significant_ = 0; // 0 for integers
    std::string special_; // NaN and the infinities
};

// The plain text of a number, true as "True". Format.h has the same for all other values.
std::string toText(std::integral auto value) {
    if constexpr (std::same_as<decltype(value), bool>) {
        return value ? "True" : "False";
    } else {
        return Decimal(value).text();
    }
}
inline std::string toText(float value) {
    return Decimal(value).text();
}
inline std::string toText(double value) {
    return Decimal(value).text();
}

// The same, with more digits where that would read back as another number.
std::string toExactText(float value);
std::string toExactText(double value);

// Reads a whole text as a number, blanks around it allowed. False when it is none or does not fit the type;
// the value is then 0.
bool tryParse(std::string_view text, int8_t& value);
bool tryParse(std::string_view text, uint8_t& value);
bool tryParse(std::string_view text, int16_t& value);
bool tryParse(std::string_view text, uint16_t& value);
bool tryParse(std::string_view text, int32_t& value);
bool tryParse(std::string_view text, uint32_t& value);
bool tryParse(std::string_view text, int64_t& value);
bool tryParse(std::string_view text, uint64_t& value);
bool tryParse(std::string_view text, float& value);
bool tryParse(std::string_view text, double& value);
// "true" and "false" in any case.
bool tryParse(std::string_view text, bool& value);

[[noreturn]] void throwUnreadableNumber(std::string_view text, bool integer);

// The same, but throws FormatException for a text that is no such number, and OverflowException for an
// integer that does not fit the type.
template <class T>
T parse(std::string_view text) {
    T value{};
    if (!tryParse(text, value)) {
        throwUnreadableNumber(text, std::integral<T> && !std::same_as<T, bool>);
    }
    return value;
}

} // namespace game
