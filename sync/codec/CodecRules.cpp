#include "sync/codec/CodecRules.h"

#include <utility>

#include "sync/codec/MemoryStream.h"
#include "sync/codec/StreamRW.h"

namespace game {

ChecksumRule::ChecksumRule(Hash::Kind kind) : hash_(Hash::Create(kind)) {}

bool ChecksumRule::Encode(MemoryStream& stream, StreamRW& streamRw) {
    const Hash::Digest digest = hash_->Calc(stream.bytes, 0, static_cast<int32_t>(stream.bytes.size()));
    stream.moveToEnd();
    return streamRw.Write(stream, digest) == Size();
}

bool ChecksumRule::Decode(MemoryStream& stream, StreamRW& streamRw) {
    stream.moveBack(Size());
    std::vector<uint8_t> received = streamRw.Buffer.GetBuffer(Size());
    bool valid = streamRw.Read(stream, received) == Size();
    if (valid) {
        stream.moveBack(Size());
        valid = hash_->Verify(stream.bytes, 0, static_cast<int32_t>(stream.position), received);
    }
    streamRw.Buffer.ReleaseBuffer(std::move(received));
    return valid;
}

EncryptionRule::EncryptionRule(int32_t cipherVersion, int32_t offset, int32_t start, const Cipher::Key& key)
    : cipher_(Cipher::Create(cipherVersion, offset, start, key)) {}

bool EncryptionRule::Encode(MemoryStream& stream, StreamRW&) {
    return cipher_->Encrypt(stream);
}

bool EncryptionRule::Decode(MemoryStream& stream, StreamRW&) {
    return cipher_->Decrypt(stream);
}

} // namespace game
