#include "client/app/storage/SaveDataCipher.h"

#include <openssl/evp.h>

#include "core/generic/Exception.h"
#include "core/text/Base64.h"
#include "core/text/TextBytes.h"

namespace game {

namespace {

using Bytes = std::span<const uint8_t>;

void check(int success) {
    if (success != 1) throw InvalidOperationException("TripleDES is not available");
}

// Fills up to whole blocks, and takes that away again. None for bytes that do not end as they should.
std::optional<std::string> run(Bytes key, Bytes input, bool encipher) {
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(),
                                                                             &EVP_CIPHER_CTX_free);
    check(EVP_CipherInit_ex(context.get(), EVP_des_ede(), nullptr, key.data(), nullptr, encipher));
    std::string output(input.size() + EVP_MAX_BLOCK_LENGTH, '\0');
    auto* const begin = reinterpret_cast<unsigned char*>(output.data());
    int size = 0;
    int sizeOfEnd = 0;
    check(EVP_CipherUpdate(context.get(), begin, &size, input.data(), static_cast<int>(input.size())));
    if (EVP_CipherFinal_ex(context.get(), begin + size, &sizeOfEnd) != 1) return std::nullopt;
    output.resize(static_cast<std::size_t>(size + sizeOfEnd));
    return output;
}

} // namespace

Hash::Digest SaveDataCipher::digestOf(std::string_view text) {
    Hash::MD5 md5;
    md5.Add(textBytes(text));
    return md5.Finish();
}

std::string SaveDataCipher::keyOf(std::string_view name) {
    return toBase64(digestOf(name));
}

std::string SaveDataCipher::encipher(std::string_view text) const {
    return toBase64(textBytes(*run(key_, textBytes(text), true)));
}

std::optional<std::string> SaveDataCipher::decipher(std::string_view enciphered) const {
    const auto bytes = fromBase64(enciphered);
    return bytes ? run(key_, *bytes, false) : std::nullopt;
}

} // namespace game
