#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>

#include "core/generic/Enum.h"

struct evp_md_ctx_st; // of libcrypto

// Digests that a frame carries to show that it arrived unchanged.
namespace game::Hash {

GAME_ENUM(Kind, MD5 = 0, CRC32 = 1, ADLER32 = 2)

// The bytes of a digest, in place.
class Digest {
public:
    Digest() = default;
    // A 32-bit checksum, least significant byte first.
    explicit Digest(uint32_t checksum);

    operator std::span<const uint8_t>() const { return {bytes.data(), size}; }

    std::array<uint8_t, 16> bytes{};
    std::size_t size = 0;
};

// Works out the digest of some bytes. For one thread at a time.
class Algorithm {
public:
    virtual ~Algorithm() = default;
    // The number of digest bytes.
    virtual uint16_t Size() const { return 0; }
    // The digest of `count` bytes from `offset`. Throws when the buffer does not hold them.
    virtual Digest Calc(std::span<const uint8_t> buffer, int32_t offset, int32_t count) = 0;
    // Whether `hashcode` is the digest of these bytes.
    bool Verify(std::span<const uint8_t> buffer, int32_t offset, int32_t count,
                std::span<const uint8_t> hashcode);
};

// None for a number that is no kind.
std::unique_ptr<Algorithm> Create(Kind kind);

class MD5 final : public Algorithm {
public:
    MD5();
    uint16_t Size() const override { return 16; }
    Digest Calc(std::span<const uint8_t> buffer, int32_t offset, int32_t count) override;

    // For what does not lie in one buffer: the digest of all that was added since the last one.
    void Add(std::span<const uint8_t> bytes);
    Digest Finish();

private:
    std::unique_ptr<evp_md_ctx_st, void (*)(evp_md_ctx_st*)> md5_;
};

// The checksum of zlib and ZIP files.
class CRC32 final : public Algorithm {
public:
    using CrcTable = std::array<uint32_t, 256>;

    static const CrcTable& Table();
    // 0 when `count` is not positive.
    static uint32_t Crc(const CrcTable& table, std::span<const uint8_t> buffer, int32_t offset,
                        int32_t count);

    uint16_t Size() const override { return 4; }
    Digest Calc(std::span<const uint8_t> buffer, int32_t offset, int32_t count) override;
};

class ADLER32 final : public Algorithm {
public:
    static constexpr uint32_t MOD = 65521;

    // 1 when `count` is not positive.
    static uint32_t Crc(std::span<const uint8_t> buffer, int32_t offset, int32_t count);

    uint16_t Size() const override { return 4; }
    Digest Calc(std::span<const uint8_t> buffer, int32_t offset, int32_t count) override;
};

} // namespace game::Hash
