/*
 * Searches, compares, cuts and rebuilds texts byte by byte. Comparisons that ignore case share one
 * ASCII folding, which leaves the bytes of multi-byte UTF-8 characters alone. Trimming and
 * splitting return views into the caller's text, while the other functions that return text build
 * new strings.
 */
#include "core/text/TextUtil.h"

#include <algorithm>

namespace game {

namespace {

char lower(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
}

bool sameLetter(char a, char b) {
    return lower(a) == lower(b);
}

} // namespace

std::string toLower(std::string_view text) {
    std::string result(text);
    std::transform(result.begin(), result.end(), result.begin(), lower);
    return result;
}

bool equalsIgnoreCase(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), sameLetter);
}

bool containsIgnoreCase(std::string_view text, std::string_view part) {
    return part.empty() ||
           std::search(text.begin(), text.end(), part.begin(), part.end(), sameLetter) != text.end();
}

std::string_view trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    const std::size_t first = text.find_first_not_of(blanks);
    // Without this a text of nothing but blanks would reach substr with npos as its start, which
    // throws.
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::vector<std::string_view> split(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    for (;;) {
        const std::size_t end = text.find(separator);
        pieces.push_back(text.substr(0, end));
        // The rest is added before this test, so "a," gives "a" and "", and an empty text gives
        // one empty piece.
        if (end == std::string_view::npos) return pieces;
        text.remove_prefix(end + 1);
    }
}

std::string replaceAll(std::string_view text, std::string_view what, std::string_view with) {
    std::string result;
    for (;;) {
        // An empty search text is found at every position and would never shorten the rest, so it
        // counts as not found.
        const std::size_t found = what.empty() ? std::string_view::npos : text.find(what);
        result += text.substr(0, found);
        if (found == std::string_view::npos) return result;
        result += with;
        text.remove_prefix(found + what.size());
    }
}

} // namespace game
