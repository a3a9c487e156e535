/*
 * Computes, reads and prints 16-byte MD5 hashes. Parse and ToString convert between bytes and hex
 * text, high digit first; capitals come back small. OfFile hashes a file's contents, and Append
 * replaces the hash by that of its own bytes followed by the other's.
 */
#include "client/assets/packs/Hash128.h"

#include <algorithm>
#include <fstream>
#include <vector>

#include "core/generic/Exception.h"
#include "sync/codec/Hash.h"

namespace game {

namespace {

Hash128 toHash(const Hash::Digest& digest) {
    return {digest.bytes};
}

// -1 for none.
int digitOf(char character) {
    constexpr std::string_view digits = "0123456789abcdef";
    // Setting bit 0x20 makes 'A' (0x41) an 'a' (0x61). Characters up to '9' are looked up
    // unchanged, since the bit would turn the control character 0x10 into '0'.
    const auto lower = static_cast<char>(character | 0x20);
    const std::size_t digit = digits.find(character <= '9' ? character : lower);
    return digit == std::string_view::npos ? -1 : static_cast<int>(digit);
}

} // namespace

Hash128 Hash128::Parse(std::string_view text) {
    Hash128 hash;
    if (text.size() != 2 * hash.bytes.size()) return {};
    for (std::size_t i = 0; i < hash.bytes.size(); ++i) {
        const int high = digitOf(text[2 * i]), low = digitOf(text[2 * i + 1]);
        if (high < 0 || low < 0) return {};
        hash.bytes[i] = static_cast<uint8_t>(high * 16 + low);
    }
    return hash;
}

Hash128 Hash128::OfFile(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw Exception("Cannot read the file " + file.string());
    Hash::MD5 md5;
    std::vector<uint8_t> piece(1 << 20);
    // The last read comes up short and sets the fail bit, yet its bytes count: gcount says how
    // many to add before the loop ends.
    do {
        stream.read(reinterpret_cast<char*>(piece.data()), static_cast<std::streamsize>(piece.size()));
        md5.Add({piece.data(), static_cast<std::size_t>(stream.gcount())});
    } while (stream);
    return toHash(md5.Finish());
}

std::string Hash128::ToString() const {
    constexpr std::string_view digits = "0123456789abcdef";
    std::string text;
    for (const uint8_t byte : bytes) (text += digits[byte >> 4]) += digits[byte & 15];
    return text;
}

void Hash128::Append(const Hash128& other) {
    Hash::MD5 md5;
    md5.Add(bytes);
    md5.Add(other.bytes);
    *this = toHash(md5.Finish());
}

} // namespace game
