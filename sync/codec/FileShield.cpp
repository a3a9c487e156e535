#include "sync/codec/FileShield.h"

namespace game {

FileShield::FileShield(int32_t offset, int32_t start, const Cipher::Key& key) {
    const auto checksum1 = std::make_shared<Checksum>(Hash::Kind::CRC32);
    const auto checksum2 = std::make_shared<Checksum>(Hash::Kind::ADLER32);
    const auto encryption = std::make_shared<Encryption>(offset, start, key);
    encode_ = {checksum1, checksum2, encryption};
    decode_ = {encryption, checksum2, checksum1};
}

std::vector<uint8_t> FileShield::Encode(std::string_view, std::span<const uint8_t> buffer, const OnError&,
                                        const OnException&) const {
    return {buffer.begin(), buffer.end()};
}

std::span<const uint8_t> FileShield::Decode(std::string_view, std::span<const uint8_t> buffer, const OnError&,
                                            const OnException&) const {
    return buffer;
}

bool FileShield::Encode(std::string_view, MemoryStream&, const OnError&, const OnException&) const {
    return true;
}

bool FileShield::Decode(std::string_view, MemoryStream&, const OnError&, const OnException&) const {
    return true;
}

MemoryStream FileShield::IOBoundStream(std::span<const uint8_t> buffer, int32_t offset, int32_t count) {
    MemoryStream stream;
    stream.write(byteRange(buffer, offset, count));
    return stream;
}

} // namespace game
