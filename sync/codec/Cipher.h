#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "core/containers/Maybe.h"

namespace game {

struct MemoryStream;

// The stream cipher of packets and data files. Every stream meets the same keystream from its first byte.
namespace Cipher {

// Both directions change a stream's bytes in place, from the cipher's offset to the end, where the position
// is left. A shorter stream stays as it is.
class IAlgorithm {
public:
    virtual ~IAlgorithm() = default;
    virtual bool Encrypt(MemoryStream& stream) = 0;
    virtual bool Decrypt(MemoryStream& stream) = 0;
};

// Only the low byte of each character counts, and no more than 256 characters. Without a key, the one in
// CodecSettings is used; an empty one throws.
using Key = Maybe<std::u16string>;

// Version 0 or 1, none for any other. `offset` is the first byte that is enciphered, `start` the step
// through the keyed permutation, modulo 256.
std::unique_ptr<IAlgorithm> Create(int32_t version, int32_t offset, int32_t start, const Key& key);

// Each byte xor its keystream byte.
class Version0 final : public IAlgorithm {
public:
    // Changes a byte, on top of the xor: after it when enciphering, before it when deciphering.
    using OnTransform = std::function<void(uint8_t& b, uint8_t keystream, bool isEncrypt)>;

    Version0(int32_t offset, int32_t start, const Key& key);

    bool Encrypt(MemoryStream& stream) override;
    bool Decrypt(MemoryStream& stream) override;

    OnTransform onTransform;

private:
    void transform(MemoryStream& stream, bool isEncrypt) const;
    template <class Assign>
    void assignEach(MemoryStream& stream, Assign assign) const;

    std::size_t offset_;
    uint8_t start_;
    std::array<uint8_t, 256> permutation_;
};

// Version 0, with each byte then rotated left by the low three bits of its keystream byte.
class Version1 final : public IAlgorithm {
public:
    Version1(int32_t offset, int32_t start, const Key& key);

    bool Encrypt(MemoryStream& stream) override { return version0_.Encrypt(stream); }
    bool Decrypt(MemoryStream& stream) override { return version0_.Decrypt(stream); }

private:
    Version0 version0_;
};

} // namespace Cipher
} // namespace game
