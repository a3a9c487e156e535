#pragma once

#include <memory>

#include "sync/codec/Cipher.h"
#include "sync/codec/HackShield.h"
#include "sync/codec/Hash.h"

// The rules that packets and data files share.
namespace game {

// Appends a digest of the whole frame before it.
class ChecksumRule : public HackShield::IRule {
public:
    explicit ChecksumRule(Hash::Kind kind);

    const char* name() const override { return "Checksum"; }
    int32_t Size() const override { return hash_->Size(); }
    bool Encode(MemoryStream& stream, StreamRW& streamRw) override;
    bool Decode(MemoryStream& stream, StreamRW& streamRw) override;

private:
    std::unique_ptr<Hash::Algorithm> hash_;
};

// Enciphers the frame from `offset` to its end, with what earlier rules appended.
class EncryptionRule : public HackShield::IRule {
public:
    EncryptionRule(int32_t cipherVersion, int32_t offset, int32_t start, const Cipher::Key& key);

    const char* name() const override { return "Encryption"; }
    int32_t Size() const override { return 0; }
    bool Encode(MemoryStream& stream, StreamRW& streamRw) override;
    bool Decode(MemoryStream& stream, StreamRW& streamRw) override;

private:
    std::unique_ptr<Cipher::IAlgorithm> cipher_;
};

} // namespace game
