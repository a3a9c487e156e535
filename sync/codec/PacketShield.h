#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <span>
#include <string_view>

#include "sync/codec/HackShield.h"
#include "sync/codec/StreamRW.h"

namespace game {

class INetMsgSession;

// Seals the packets between client and servers and checks them on arrival. Each end has its own kind:
// ClientPacketShield and ServerPacketShield. Several threads may use one codec at once.
class PacketShield {
public:
    // The rules, in PacketRules.h.
    class Sequence;
    class Checksum;
    class Encryption;
    class Verification;

    // A frame failed the rule of this class name. `stream` is the frame as that rule left it, `session` the
    // sender on a server and none otherwise. Called while the codec is locked; it may use the codec again.
    using OnError = std::function<void(std::string_view rule, MemoryStream& stream, INetMsgSession* session,
                                       bool inbound)>;
    // An error stopped the work on a frame.
    using OnException = std::function<void(const std::exception& e, INetMsgSession* session, bool inbound)>;

    PacketShield(const PacketShield&) = delete;
    PacketShield& operator=(const PacketShield&) = delete;

    // Seals the frame in `stream`. When it returns false the frame must not be sent, and counts as never
    // made. Both callbacks must be there.
    bool OutBound(MemoryStream& stream, const OnError& onError, const OnException& onException);

    // The calling thread's work stream, emptied: what an earlier call returned is gone.
    static MemoryStream& IOBoundStream();
    // The same, with a copy of `count` bytes of `buffer` from `offset`; the position is behind them. Throws
    // when the buffer does not hold them.
    static MemoryStream& IOBoundStream(std::span<const uint8_t> buffer, int32_t offset, int32_t count);

    // The largest number that a length field may have, by its width in bytes. 0 for a width that no frame
    // can have.
    static uint32_t GetMaxPacketSize(int32_t byteOf);

protected:
    using RuleList = HackShield::RuleList;

    // The width of the header, where the cipher starts, and that of the length field.
    PacketShield(int32_t packetByteOffset, int32_t packetByteSize);
    ~PacketShield() = default;

    static std::shared_ptr<RuleList> CreateRuleList();
    std::shared_ptr<Verification> createVerification() const;

    // Checks and opens the frame in `stream`.
    bool inBound(INetMsgSession* session, MemoryStream& stream, const OnError& onError,
                 const OnException& onException);
    // The rules for frames from this sender. Called while the codec is locked.
    virtual std::shared_ptr<RuleList> inboundRules(INetMsgSession* session) = 0;

    std::recursive_mutex lock_; // recursive, for callbacks that use the codec
    const int32_t packetByteOffset_;
    const std::shared_ptr<RuleList> outbound_;

private:
    bool pass(bool inbound, INetMsgSession* session, MemoryStream& stream, const OnError& onError,
              const OnException& onException);
    bool applyRules(const RuleList& rules, bool inbound, INetMsgSession* session, MemoryStream& stream,
                    const OnError& onError);

    const int32_t packetByteSize_;
    StreamRW streamRw_;
};

} // namespace game
