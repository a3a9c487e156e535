#pragma once

#include "sync/codec/PacketShield.h"

namespace game {

// The client's end of one server connection: it numbers what it sends, and checks what it receives.
class ClientPacketShield final : public PacketShield {
public:
    // The widths of a frame's header and of its length field, in bytes.
    ClientPacketShield(int32_t packetByteOffset, int32_t packetByteSize, const HackShield::DNA& dna);

    // Opens the frame in `stream`: its length field then counts the frame alone, and the checksum stays in
    // the stream behind it. False for a frame that must be dropped. Both callbacks must be there.
    bool InBound(MemoryStream& stream, const OnError& onError, const OnException& onException);

    // Before each new connection: the server counts from 0 again.
    void ResetIOBound();

private:
    void CreateInBoundRules(const HackShield::DNA& dna);
    void CreateOutBoundRules(const HackShield::DNA& dna);
    std::shared_ptr<RuleList> inboundRules(INetMsgSession*) override { return inbound_; }

    const std::shared_ptr<Sequence> sequence_;
    const std::shared_ptr<RuleList> inbound_;
};

} // namespace game
