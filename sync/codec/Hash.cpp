#include "sync/codec/Hash.h"

#include <openssl/evp.h>

#include <algorithm>

#include "core/generic/Exception.h"
#include "sync/codec/ByteOperator.h"
#include "sync/codec/MemoryStream.h"

namespace game::Hash {

namespace {

constexpr CRC32::CrcTable makeTable() {
    CRC32::CrcTable table{};
    for (uint32_t n = 0; n < table.size(); ++n) {
        uint32_t value = n;
        for (int round = 0; round < 8; ++round) value = (value & 1 ? 0xEDB88320 : 0) ^ (value >> 1);
        table[n] = value;
    }
    return table;
}

constexpr CRC32::CrcTable crcTable = makeTable();

void check(int success) {
    if (success != 1) throw InvalidOperationException("MD5 failed");
}

} // namespace

Digest::Digest(uint32_t checksum) : size(4) {
    ByteOperator::ToBytes(bytes, checksum);
}

bool Algorithm::Verify(std::span<const uint8_t> buffer, int32_t offset, int32_t count,
                       std::span<const uint8_t> hashcode) {
    const Digest digest = Calc(buffer, offset, count);
    return std::ranges::equal(std::span<const uint8_t>(digest), hashcode);
}

std::unique_ptr<Algorithm> Create(Kind kind) {
    switch (kind) {
        case Kind::MD5:
            return std::make_unique<MD5>();
        case Kind::CRC32:
            return std::make_unique<CRC32>();
        case Kind::ADLER32:
            return std::make_unique<ADLER32>();
    }
    return nullptr;
}

MD5::MD5() : md5_(EVP_MD_CTX_new(), &EVP_MD_CTX_free) {
    if (!md5_ || EVP_DigestInit_ex(md5_.get(), EVP_md5(), nullptr) != 1) {
        throw InvalidOperationException("MD5 is not available");
    }
}

Digest MD5::Calc(std::span<const uint8_t> buffer, int32_t offset, int32_t count) {
    Add(byteRange(buffer, offset, count));
    return Finish();
}

void MD5::Add(std::span<const uint8_t> bytes) {
    check(EVP_DigestUpdate(md5_.get(), bytes.data(), bytes.size()));
}

Digest MD5::Finish() {
    Digest digest;
    digest.size = Size();
    check(EVP_DigestFinal_ex(md5_.get(), digest.bytes.data(), nullptr));
    // Without a type, the context starts again with the algorithm that it holds.
    check(EVP_DigestInit_ex(md5_.get(), nullptr, nullptr));
    return digest;
}

const CRC32::CrcTable& CRC32::Table() {
    return crcTable;
}

uint32_t CRC32::Crc(const CrcTable& table, std::span<const uint8_t> buffer, int32_t offset, int32_t count) {
    if (count <= 0) return 0;
    uint32_t crc = 0xFFFFFFFF;
    for (const uint8_t byte : byteRange(buffer, offset, count)) {
        crc = table[(crc ^ byte) & 0xFF] ^ (crc >> 8);
    }
    return ~crc;
}

Digest CRC32::Calc(std::span<const uint8_t> buffer, int32_t offset, int32_t count) {
    return Digest(Crc(crcTable, buffer, offset, count));
}

uint32_t ADLER32::Crc(std::span<const uint8_t> buffer, int32_t offset, int32_t count) {
    if (count <= 0) return 1;
    uint32_t sum = 1;
    uint32_t sumOfSums = 0;
    for (const uint8_t byte : byteRange(buffer, offset, count)) {
        sum = (sum + byte) % MOD;
        sumOfSums = (sumOfSums + sum) % MOD;
    }
    return sumOfSums << 16 | sum;
}

Digest ADLER32::Calc(std::span<const uint8_t> buffer, int32_t offset, int32_t count) {
    return Digest(Crc(buffer, offset, count));
}

} // namespace game::Hash
