#include "core/text/Base64.h"

#include <openssl/evp.h>

namespace game {

std::string toBase64(std::span<const uint8_t> bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // the last one for the encoder's end mark
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytes.data(),
                    static_cast<int>(bytes.size()));
    text.pop_back();
    return text;
}

} // namespace game
