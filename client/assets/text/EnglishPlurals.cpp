/*
 * Walks once through a text, copying tags, numbers and single characters to the result, and keeps
 * or drops "(s)" and "(es)" by the latest number seen.
 */
#include "client/assets/text/EnglishPlurals.h"

#include <algorithm>

namespace game {

std::string chooseEnglishPlurals(std::string_view text) {
    std::string to;
    std::string_view number; // the last one
    while (!text.empty()) {
        std::size_t taken = 1;
        if (text[0] == '<') {
            // Digits inside a tag don't count as a number. A "<" that is never closed takes the
            // rest of the text.
            taken = std::min(text.find('>'), text.size() - 1) + 1;
        } else if (text[0] >= '0' && text[0] <= '9') {
            // Separators belong to the number, so "1,000" isn't taken for 1.
            taken = std::min(text.find_first_not_of("0123456789,."), text.size());
            number = text.substr(0, taken);
        } else if (!number.empty() && (text.starts_with("(s)") || text.starts_with("(es)"))) {
            const std::size_t end = text.find(')');
            if (number != "1") to += text.substr(1, end - 1);
            text.remove_prefix(end + 1);
            continue;
        }
        to += text.substr(0, taken);
        text.remove_prefix(taken);
    }
    return to;
}

} // namespace game
