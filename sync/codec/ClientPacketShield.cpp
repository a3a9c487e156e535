#include "sync/codec/ClientPacketShield.h"

#include "sync/codec/PacketRules.h"

namespace game {

ClientPacketShield::ClientPacketShield(int32_t packetByteOffset, int32_t packetByteSize,
                                       const HackShield::DNA& dna)
    : PacketShield(packetByteOffset, packetByteSize),
      sequence_(std::make_shared<Sequence>()),
      inbound_(CreateRuleList()) {
    CreateInBoundRules(dna);
    CreateOutBoundRules(dna);
}

bool ClientPacketShield::InBound(MemoryStream& stream, const OnError& onError,
                                 const OnException& onException) {
    return inBound(nullptr, stream, onError, onException);
}

void ClientPacketShield::ResetIOBound() {
    const std::lock_guard guard(lock_);
    sequence_->Reset();
}

void ClientPacketShield::CreateInBoundRules(const HackShield::DNA& dna) {
    const auto verification = createVerification();
    *inbound_ = {verification, std::make_shared<Encryption>(packetByteOffset_, dna.Start, dna.Key),
                 std::make_shared<Checksum>(dna.IsMD5)};
    verification->size = HackShield::appendedSize(*inbound_);
}

void ClientPacketShield::CreateOutBoundRules(const HackShield::DNA& dna) {
    const auto verification = createVerification();
    *outbound_ = {sequence_, std::make_shared<Checksum>(dna.IsMD5),
                  std::make_shared<Encryption>(packetByteOffset_, dna.Start, dna.Key), verification};
    verification->size = HackShield::appendedSize(*outbound_);
}

} // namespace game
