/*
 * Converts between UTF-8 and UTF-16 and counts UTF-16 units without building the converted text.
 * Both directions work on one code point at a time: a decoder takes it off the front of a view, an
 * encoder appends it to a string. Malformed input never stops a conversion but turns into the
 * replacement character.
 */
#include "core/text/Utf16.h"

#include <cstdint>

namespace game {

namespace {

constexpr char32_t replacement = 0xFFFD;

// Takes one character off the front of the text.
char32_t takeCharacter(std::string_view& text) {
    const auto byte = [&](std::size_t i) { return static_cast<uint8_t>(text[i]); };
    const uint8_t first = byte(0);
    // The first byte tells the length. 0x80 to 0xBF only continue a character, 0xC0 and 0xC1 could
    // only start overlong forms, and from 0xF5 on the value would pass 0x10FFFF.
    const int length = first < 0x80   ? 1
                       : first < 0xC2 ? 0
                       : first < 0xE0 ? 2
                       : first < 0xF0 ? 3
                       : first < 0xF5 ? 4
                                      : 0;
    if (length <= 1) {
        text.remove_prefix(1);
        return length == 1 ? first : replacement;
    }
    // Keeps the payload bits of the first byte: five for a length of 2, four for 3, three for 4.
    char32_t character = first & (0x7F >> length);
    for (int i = 1; i < length; ++i) {
        if (i >= static_cast<int>(text.size()) || (byte(i) & 0xC0) != 0x80) {
            // Only the first byte is dropped, so a valid character right after a broken sequence
            // is still read.
            text.remove_prefix(1);
            return replacement;
        }
        character = character << 6 | (byte(i) & 0x3F);
    }
    // A value below this would have fitted a shorter form, and UTF-8 allows only the shortest.
    const char32_t smallest = length == 2 ? 0x80 : length == 3 ? 0x800 : 0x10000;
    const bool surrogate = character >= 0xD800 && character < 0xE000;
    if (character < smallest || character > 0x10FFFF || surrogate) {
        text.remove_prefix(1);
        return replacement;
    }
    text.remove_prefix(length);
    return character;
}

void append(std::string& text, char32_t character) {
    if (character < 0x80) {
        text += static_cast<char>(character);
        return;
    }
    const int length = character < 0x800 ? 2 : character < 0x10000 ? 3 : 4;
    const int lead = length == 2 ? 0xC0 : length == 3 ? 0xE0 : 0xF0;
    text += static_cast<char>(lead | character >> (6 * (length - 1)));
    for (int i = length - 2; i >= 0; --i) text += static_cast<char>(0x80 | (character >> (6 * i) & 0x3F));
}

} // namespace

std::u16string toUtf16(std::string_view text) {
    std::u16string result;
    while (!text.empty()) {
        const char32_t character = takeCharacter(text);
        if (character < 0x10000) {
            result += static_cast<char16_t>(character);
        } else {
            // U+1F600 leaves 0xF600 after the subtraction: the upper bits 0x3D give 0xD83D, the
            // lower ten 0x200 give 0xDE00.
            result += static_cast<char16_t>(0xD800 + ((character - 0x10000) >> 10));
            result += static_cast<char16_t>(0xDC00 + ((character - 0x10000) & 0x3FF));
        }
    }
    return result;
}

std::string toUtf8(std::u16string_view text) {
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        char32_t character = text[i];
        const bool high = character >= 0xD800 && character < 0xDC00;
        if (high && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000) {
            // Advancing i here consumes the second half, so the loop does not meet it again as a
            // lone one.
            character = 0x10000 + ((character - 0xD800) << 10) + (text[++i] - 0xDC00);
        } else if (character >= 0xD800 && character < 0xE000) {
            character = replacement;
        }
        append(result, character);
    }
    return result;
}

std::string toUtf8(char32_t character) {
    std::string result;
    append(result, character);
    return result;
}

int utf16Length(std::string_view text) {
    int length = 0;
    while (!text.empty()) length += takeCharacter(text) < 0x10000 ? 1 : 2;
    return length;
}

} // namespace game
