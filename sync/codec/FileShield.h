#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <span>
#include <string_view>
#include <vector>

#include "sync/codec/CodecRules.h"
#include "sync/codec/MemoryStream.h"

namespace game {

// The codec of data files. It holds a chain of rules like the packet codecs, but files are stored plain: no
// call runs the rules, changes the data or reports a failure.
class FileShield {
public:
    using Checksum = ChecksumRule;
    class Encryption;

    // `name` is the file's.
    using OnError = std::function<void(std::string_view rule, MemoryStream& stream, std::string_view name)>;
    using OnException = std::function<void(const std::exception& e, std::string_view name)>;

    FileShield(int32_t offset, int32_t start, const Cipher::Key& key);

    // A copy of the bytes.
    std::vector<uint8_t> Encode(std::string_view name, std::span<const uint8_t> buffer,
                                const OnError& onError, const OnException& onException) const;
    // The very same bytes, not a copy.
    std::span<const uint8_t> Decode(std::string_view name, std::span<const uint8_t> buffer,
                                    const OnError& onError, const OnException& onException) const;
    bool Encode(std::string_view name, MemoryStream& stream, const OnError& onError,
                const OnException& onException) const;
    bool Decode(std::string_view name, MemoryStream& stream, const OnError& onError,
                const OnException& onException) const;

    // What the rules would append.
    int32_t EncodeAppendedSize() const { return HackShield::appendedSize(encode_); }
    int32_t DecodeAppendedSize() const { return HackShield::appendedSize(decode_); }

    // A new stream, empty or with a copy of `count` bytes of `buffer` from `offset` and the position behind
    // them. Throws when the buffer does not hold them.
    static MemoryStream IOBoundStream() { return {}; }
    static MemoryStream IOBoundStream(std::span<const uint8_t> buffer, int32_t offset, int32_t count);

private:
    HackShield::RuleList encode_;
    HackShield::RuleList decode_;
};

class FileShield::Encryption final : public EncryptionRule {
public:
    Encryption(int32_t offset, int32_t start, const Cipher::Key& key)
        : EncryptionRule(1, offset, start, key) {}
};

} // namespace game
