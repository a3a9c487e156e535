/*
 * Turns the body of a web reply into UTF-8 text by looking at its first bytes, and tells failed
 * replies by their error text.
 */
#include "client/net/web/WebClientExtension.h"

#include "core/text/Utf16.h"
#include "engine/web/Web.h"

namespace game {

// The number tells which of a unit's two bytes is the high one.
static std::string fromUtf16(std::string_view bytes, std::size_t high) {
    std::u16string text;
    // Takes two bytes at a time and drops an odd last one: five bytes give two units.
    for (std::size_t at = 0; at + 1 < bytes.size(); at += 2) {
        const auto byte = [&](std::size_t i) { return static_cast<uint8_t>(bytes[at + i]); };
        // With high = 1 the bytes 41 00 give 0x0041; with high = 0 the bytes 00 41 do.
        text += static_cast<char16_t>(byte(high) << 8 | byte(1 - high));
    }
    return toUtf8(text);
}

bool WebRequestExtension::HasError(const WebReply& reply) {
    return !reply.error.empty();
}

std::string WebClientExtension::readText(const WebReply& reply) {
    return readText(reply.body);
}

std::string WebClientExtension::readText(std::string_view body) {
    if (body.starts_with("\xEF\xBB\xBF")) return std::string(body.substr(3));
    if (body.starts_with("\xFF\xFE")) return fromUtf16(body.substr(2), 1);
    if (body.starts_with("\xFE\xFF")) return fromUtf16(body.substr(2), 0);
    return std::string(body);
}

} // namespace game
