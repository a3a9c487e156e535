#include "core/text/Base64.h"

#include <openssl/evp.h>

#include <algorithm>

namespace game {

std::string toBase64(std::span<const uint8_t> bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // the last one for the encoder's end mark
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytes.data(),
                    static_cast<int>(bytes.size()));
    text.pop_back();
    return text;
}

std::optional<std::vector<uint8_t>> fromBase64(std::string_view text) {
    std::vector<uint8_t> bytes(text.size() / 4 * 3);
    const int size = EVP_DecodeBlock(bytes.data(), reinterpret_cast<const unsigned char*>(text.data()),
                                     static_cast<int>(text.size()));
    if (size < 0) return std::nullopt;
    const int filledUp = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    bytes.resize(static_cast<std::size_t>(std::max(size - filledUp, 0)));
    // The decoder also takes blanks at both ends and signs that fill up in the middle.
    if (toBase64(bytes) != text) return std::nullopt;
    return bytes;
}

} // namespace game
