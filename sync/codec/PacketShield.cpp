#include "sync/codec/PacketShield.h"

#include "core/generic/Exception.h"
#include "sync/codec/MemoryStream.h"
#include "sync/codec/PacketRules.h"

namespace game {

namespace {

// Tells the rules at its end that their frame is dropped, unless it passed.
struct Outgoing {
    ~Outgoing() {
        if (passed) return;
        for (const auto& rule : rules) rule->onDropped();
    }
    const HackShield::RuleList& rules;
    bool passed;
};

} // namespace

PacketShield::PacketShield(int32_t packetByteOffset, int32_t packetByteSize)
    : packetByteOffset_(packetByteOffset), outbound_(CreateRuleList()), packetByteSize_(packetByteSize) {}

bool PacketShield::OutBound(MemoryStream& stream, const OnError& onError, const OnException& onException) {
    return pass(false, nullptr, stream, onError, onException);
}

bool PacketShield::inBound(INetMsgSession* session, MemoryStream& stream, const OnError& onError,
                           const OnException& onException) {
    return pass(true, session, stream, onError, onException);
}

bool PacketShield::pass(bool inbound, INetMsgSession* session, MemoryStream& stream, const OnError& onError,
                        const OnException& onException) {
    if (!onError || !onException) throw ArgumentException("A packet codec needs both callbacks.");
    try {
        const std::lock_guard guard(lock_);
        // Held here, because a callback may reset the session.
        const std::shared_ptr<RuleList> rules = inbound ? inboundRules(session) : outbound_;
        return applyRules(*rules, inbound, session, stream, onError);
    } catch (const std::exception& e) {
        onException(e, session, inbound);
        return false;
    }
}

// Every rule runs, also after one has failed, so that both ends go on counting alike.
bool PacketShield::applyRules(const RuleList& rules, bool inbound, INetMsgSession* session,
                              MemoryStream& stream, const OnError& onError) {
    Outgoing frame{rules, inbound};
    bool passed = true;
    for (const auto& rule : rules) {
        if (inbound ? rule->Decode(stream, streamRw_) : rule->Encode(stream, streamRw_)) continue;
        onError(rule->name(), stream, session, inbound);
        passed = false;
    }
    frame.passed = inbound || passed;
    return passed;
}

MemoryStream& PacketShield::IOBoundStream() {
    thread_local MemoryStream stream;
    stream.bytes.clear();
    stream.position = 0;
    return stream;
}

MemoryStream& PacketShield::IOBoundStream(std::span<const uint8_t> buffer, int32_t offset, int32_t count) {
    MemoryStream& stream = IOBoundStream();
    stream.write(byteRange(buffer, offset, count));
    return stream;
}

std::shared_ptr<PacketShield::RuleList> PacketShield::CreateRuleList() {
    return std::make_shared<RuleList>();
}

std::shared_ptr<PacketShield::Verification> PacketShield::createVerification() const {
    return std::make_shared<Verification>(GetMaxPacketSize(packetByteSize_), packetByteSize_);
}

uint32_t PacketShield::GetMaxPacketSize(int32_t byteOf) {
    switch (byteOf) {
        case 1:
            return 0xFF;
        case 2:
            return 0xFFFF;
        case 4:
            return 0xFFFFFFFF;
        default:
            return 0;
    }
}

} // namespace game
