#include "sync/codec/Cipher.h"

#include <algorithm>
#include <numeric>
#include <span>
#include <utility>

#include "core/generic/Exception.h"
#include "core/text/Utf16.h"
#include "sync/codec/ByteRotator.h"
#include "sync/codec/CodecSettings.h"
#include "sync/codec/MemoryStream.h"

namespace game::Cipher {

namespace {

// The key schedule of RC4.
std::array<uint8_t, 256> keyedPermutation(const std::u16string& key) {
    if (key.empty()) throw ArgumentException("The cipher key is empty.");
    std::array<uint8_t, 256> permutation;
    std::iota(permutation.begin(), permutation.end(), 0);
    uint8_t j = 0;
    for (std::size_t n = 0; n < permutation.size(); ++n) {
        j += permutation[n] + static_cast<uint8_t>(key[n % key.size()]);
        std::swap(permutation[n], permutation[j]);
    }
    return permutation;
}

void rotate(uint8_t& b, uint8_t keystream, bool isEncrypt) {
    const int32_t count = keystream & 7;
    b = isEncrypt ? ByteRotator::RotateLeft(b, count) : ByteRotator::RotateRight(b, count);
}

} // namespace

std::unique_ptr<IAlgorithm> Create(int32_t version, int32_t offset, int32_t start, const Key& key) {
    if (version == 0) return std::make_unique<Version0>(offset, start, key);
    if (version == 1) return std::make_unique<Version1>(offset, start, key);
    return nullptr;
}

Version0::Version0(int32_t offset, int32_t start, const Key& key)
    : offset_(offset),
      start_(static_cast<uint8_t>(start)),
      permutation_(
          keyedPermutation(key.present() ? key.get() : toUtf16(CodecSettings::current().packetKey))) {
    if (offset < 0) throw ArgumentException("The cipher starts before the stream.");
}

bool Version0::Encrypt(MemoryStream& stream) {
    transform(stream, true);
    return true;
}

bool Version0::Decrypt(MemoryStream& stream) {
    transform(stream, false);
    return true;
}

void Version0::transform(MemoryStream& stream, bool isEncrypt) const {
    if (!onTransform) {
        assignEach(stream, [](uint8_t& b, uint8_t keystream) { b ^= keystream; });
    } else if (isEncrypt) {
        assignEach(stream, [this](uint8_t& b, uint8_t keystream) {
            b ^= keystream;
            onTransform(b, keystream, true);
        });
    } else {
        assignEach(stream, [this](uint8_t& b, uint8_t keystream) {
            onTransform(b, keystream, false);
            b ^= keystream;
        });
    }
    stream.moveToEnd();
}

template <class Assign>
void Version0::assignEach(MemoryStream& stream, Assign assign) const {
    std::array<uint8_t, 256> s = permutation_;
    uint8_t i = 0;
    uint8_t j = 0;
    const std::span<uint8_t> bytes = stream.bytes;
    for (uint8_t& b : bytes.subspan(std::min(offset_, bytes.size()))) {
        i += start_;
        const uint8_t first = s[i];
        j += first;
        const uint8_t second = s[j];
        s[i] = second;
        s[j] = first;
        // Unlike RC4, which looks up once.
        assign(b, s[s[static_cast<uint8_t>(first + second)]]);
    }
}

Version1::Version1(int32_t offset, int32_t start, const Key& key) : version0_(offset, start, key) {
    version0_.onTransform = &rotate;
}

} // namespace game::Cipher
