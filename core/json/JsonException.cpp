/*
 * Fills one problem pattern twice, once with the value and once with "..." in its place, so that
 * the two messages differ in nothing but the piece of the text.
 */
#include "core/json/JsonException.h"

#include "core/text/Format.h"
#include "core/text/TextUtil.h"

namespace game {

namespace {

std::string message(std::string_view problem, std::string_view value, int line, int position) {
    return replaceAll(problem, "{0}", value) + format(" Line {0}, position {1}.", line, position);
}

} // namespace

JsonException::JsonException(std::string_view problem, std::string_view value, int line, int position)
    : FormatException(message(problem, value, line, position)),
      withoutValue_(message(problem, "...", line, position)) {}

} // namespace game
