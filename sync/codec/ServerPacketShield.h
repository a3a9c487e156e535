#pragma once

#include <unordered_map>

#include "sync/codec/PacketShield.h"

namespace game {

// The servers' end, for all their clients: each session's frames must arrive numbered from 0, without a gap.
class ServerPacketShield final : public PacketShield {
public:
    // The widths of a frame's header and of its length field, in bytes.
    ServerPacketShield(int32_t packetByteOffset, int32_t packetByteSize, const HackShield::DNA& dna);

    // Opens a frame from this session: its length field then counts the frame alone, and number and checksum
    // stay in the stream behind it. False for a frame that must be dropped. Both callbacks must be there.
    bool InBound(INetMsgSession* session, MemoryStream& stream, const OnError& onError,
                 const OnException& onException);

    // Forgets a session that ended, so that the next one under this index starts from 0. False when the index
    // had none.
    bool ResetIOBound(uint32_t sessionIdx);

    // Appends the rules for the frames of a new session.
    RuleList& CreateInBoundRules(RuleList& inbound) const;

private:
    void CreateOutBoundRules();
    std::shared_ptr<RuleList> inboundRules(INetMsgSession* session) override;

    // They hold nothing from frame to frame, so all sessions share them.
    const std::shared_ptr<Checksum> checksum_;
    const std::shared_ptr<Encryption> encryption_;
    std::unordered_map<uint32_t, std::shared_ptr<RuleList>> inbounds_; // by session index
};

} // namespace game
