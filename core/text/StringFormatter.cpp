/*
 * Copies a text piece by piece and asks a callback for what replaces each braced place; what the
 * callback returns is not searched for places again.
 */
#include "core/text/StringFormatter.h"

namespace game::internal {

std::string fillPlaceholders(std::string_view sourceString,
                             const std::function<std::string(std::string_view place)>& textOf) {
    std::string result;
    for (;;) {
        const std::size_t open = sourceString.find('{');
        result += sourceString.substr(0, open);
        const std::size_t close = sourceString.find('}', open);
        // The text before an open brace has already been added here, so "a{b" gives "a".
        if (open == std::string_view::npos || close == std::string_view::npos) return result;
        result += textOf(sourceString.substr(open + 1, close - open - 1));
        sourceString.remove_prefix(close + 1);
    }
}

} // namespace game::internal
