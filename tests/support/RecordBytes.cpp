/*
 * Joins the bytes as two capital hex digits each, so 10 and 255 give "0A FF".
 */
#include "tests/support/RecordBytes.h"

#include "core/text/Format.h"

namespace game {

std::string toHex(std::span<const uint8_t> bytes) {
    std::string text;
    for (const uint8_t byte : bytes) text += format(text.empty() ? "{0:X2}" : " {0:X2}", byte);
    return text;
}

} // namespace game
