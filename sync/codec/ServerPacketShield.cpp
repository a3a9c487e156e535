/*
 * Keeps one inbound rule list for each session, built when the session's first frame comes in, and
 * one outbound list for all of them, built in the constructor. Both kinds hold the same checksum
 * and encryption objects, while a new Sequence in each inbound list keeps one session's count
 * apart from the others'. ResetIOBound throws away a list together with its count.
 */
#include "sync/codec/ServerPacketShield.h"

#include "core/generic/Exception.h"
#include "sync/INetMsgSession.h"
#include "sync/codec/PacketRules.h"

namespace game {

ServerPacketShield::ServerPacketShield(int32_t packetByteOffset, int32_t packetByteSize,
                                       const HackShield::DNA& dna)
    : PacketShield(packetByteOffset, packetByteSize),
      checksum_(std::make_shared<Checksum>(dna.IsMD5)),
      encryption_(std::make_shared<Encryption>(packetByteOffset, dna.Start, dna.Key)) {
    CreateOutBoundRules();
}

bool ServerPacketShield::InBound(INetMsgSession* session, MemoryStream& stream, const OnError& onError,
                                 const OnException& onException) {
    return inBound(session, stream, onError, onException);
}

bool ServerPacketShield::ResetIOBound(uint32_t sessionIdx) {
    const std::lock_guard guard(lock_);
    return inbounds_.erase(sessionIdx) > 0;
}

PacketShield::RuleList& ServerPacketShield::CreateInBoundRules(RuleList& inbound) const {
    const auto verification = createVerification();
    // The outbound order turned round: what sending applies last is dealt with first, so
    // decryption comes before the checksum.
    inbound.insert(inbound.end(), {verification, encryption_, checksum_, std::make_shared<Sequence>()});
    // Set last, as the size is worked out from the finished list, verification included.
    verification->size = HackShield::appendedSize(inbound);
    return inbound;
}

void ServerPacketShield::CreateOutBoundRules() {
    const auto verification = createVerification();
    *outbound_ = {checksum_, encryption_, verification};
    verification->size = HackShield::appendedSize(*outbound_);
}

std::shared_ptr<PacketShield::RuleList> ServerPacketShield::inboundRules(INetMsgSession* session) {
    if (session == nullptr) throw ArgumentException("A frame without a session.");
    // An unknown index gets an empty pointer here; through the reference, the new list lands in
    // the map.
    std::shared_ptr<RuleList>& rules = inbounds_[session->sessionIdx()];
    if (!rules) {
        rules = CreateRuleList();
        CreateInBoundRules(*rules);
    }
    return rules;
}

} // namespace game
