#pragma once

#include "sync/codec/CodecRules.h"
#include "sync/codec/PacketShield.h"

namespace game {

// Appends a running number, so that the receiver refuses frames that are missing, repeated or out of order.
class PacketShield::Sequence final : public HackShield::IRule {
public:
    const char* name() const override { return "Sequence"; }
    int32_t Size() const override { return 4; }
    bool Encode(MemoryStream& stream, StreamRW& streamRw) override;
    // After another number than the expected one, that one is still expected.
    bool Decode(MemoryStream& stream, StreamRW& streamRw) override;
    // Only a frame that is sent uses up its number: the receiver refuses all frames behind a gap.
    void onDropped() override { number_ = before_; }

    // The next frame has number 0.
    void Reset() { number_ = before_ = 0; }

private:
    uint32_t number_ = 0;
    uint32_t before_ = 0; // the frame that was encoded last
};

class PacketShield::Checksum final : public ChecksumRule {
public:
    explicit Checksum(bool isMD5) : ChecksumRule(isMD5 ? Hash::Kind::MD5 : Hash::Kind::CRC32) {}
};

class PacketShield::Encryption final : public EncryptionRule {
public:
    Encryption(int32_t offset, int32_t start, const Cipher::Key& key)
        : EncryptionRule(0, offset, start, key) {}
};

// Raises the frame's length field by what the other rules append, and lowers it again on arrival.
class PacketShield::Verification final : public HackShield::IRule {
public:
    // Only frames whose length field is two bytes wide pass.
    Verification(uint32_t maxPacketSize, int32_t byteOfPacketSize)
        : maxPacketSize_(maxPacketSize), byteOfPacketSize_(byteOfPacketSize) {}

    const char* name() const override { return "Verification"; }
    int32_t Size() const override { return size; }
    bool Encode(MemoryStream& stream, StreamRW& streamRw) override;
    bool Decode(MemoryStream& stream, StreamRW& streamRw) override;

    int32_t size = 0; // what the other rules of the chain append

private:
    bool readLength(MemoryStream& stream, StreamRW& streamRw, int64_t& length) const;
    bool writeLength(MemoryStream& stream, StreamRW& streamRw, int64_t length) const;

    uint32_t maxPacketSize_;
    int32_t byteOfPacketSize_;
};

} // namespace game
