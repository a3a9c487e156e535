/*
 * Fills the places of a format text with values. formatValues copies the text and hands what
 * stands between braces to placeText, which reads it as index, width and number format, lets the
 * FormatArg write itself and pads the result; formatList only passes its list on. A malformed
 * format ends in a FormatException.
 */
#include "core/text/FormatValues.h"

#include <cstdlib>

#include "core/generic/Exception.h"
#include "core/text/Utf16.h"

namespace game {

namespace {

constexpr int maxWidth = 1000;

std::string placeText(std::string_view place, std::span<const FormatArg> args) {
    // The colon is looked for first, so that the comma in "{0:#,##0}" belongs to the number format
    // and not to a width.
    const std::size_t colon = place.find(':');
    const std::string_view format = colon == std::string_view::npos ? "" : place.substr(colon + 1);
    std::string_view head = place.substr(0, colon);

    int width = 0;
    const std::size_t comma = head.find(',');
    if (comma != std::string_view::npos) {
        if (!tryParse(head.substr(comma + 1), width) || width < -maxWidth || width > maxWidth) {
            throw FormatException("Input string was not in a correct format.");
        }
        head = head.substr(0, comma);
    }

    uint32_t index = 0;
    if (!tryParse(head, index)) throw FormatException("Input string was not in a correct format.");
    if (index >= args.size()) {
        throw FormatException(
            "Index (zero based) must be greater than or equal to zero and less than the size of the argument "
            "list.");
    }
    std::string text = args[index].text(format);
    // Counted in UTF-16 units, not bytes: "{0,-5}" with "ab" gets three blanks behind it, "{0,5}"
    // three before it.
    const int missing = std::abs(width) - utf16Length(text);
    if (missing > 0) text.insert(width < 0 ? text.size() : 0, missing, ' ');
    return text;
}

} // namespace

std::string formatList(std::string_view format, std::initializer_list<FormatArg> args) {
    return formatValues(format, {args.begin(), args.size()});
}

std::string formatValues(std::string_view format, std::span<const FormatArg> args) {
    std::string result;
    for (std::size_t i = 0; i < format.size(); ++i) {
        const char c = format[i];
        if (c != '{' && c != '}') {
            result += c;
        } else if (i + 1 < format.size() && format[i + 1] == c) {
            result += c;
            ++i;
        } else {
            // A single "}" has nothing to close and ends in the exception, as does a "{" without
            // its end.
            const std::size_t end = c == '{' ? format.find('}', i) : std::string_view::npos;
            if (end == std::string_view::npos)
                throw FormatException("Input string was not in a correct format.");
            result += placeText(format.substr(i + 1, end - i - 1), args);
            i = end;
        }
    }
    return result;
}

} // namespace game
