#pragma once

#include <string>
#include <string_view>

namespace game {

// Texts are UTF-8. The few places whose lengths, positions or hashes count UTF-16 units convert here.
// Malformed bytes become U+FFFD, one for each.
std::u16string toUtf16(std::string_view text);
std::string toUtf8(std::u16string_view text);
std::string toUtf8(char32_t character);

// The length in UTF-16 units.
int utf16Length(std::string_view text);
// Whether the unit ends a character of two units.
constexpr bool isSecondHalf(char16_t unit) {
    return unit >= 0xDC00 && unit < 0xE000;
}

} // namespace game
