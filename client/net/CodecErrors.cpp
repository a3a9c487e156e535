#include "client/net/CodecErrors.h"

#include "client/app/log/LogWriter.h"
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "sync/codec/DebugTools.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

namespace {

// Length and type. What follows may be the key of a sign-in, and a damaged packet may look like any other.
constexpr int32_t dumpedBytes = SerializerHelper::PACKET_BYTE_OFFSET;

// A client's codec has no session. In reports that is number 0.
void OnPacketShieldError(std::string_view rule, MemoryStream& stream, INetMsgSession*, bool inbound) {
    const std::string dump = DebugTools::Dump(stream, dumpedBytes);
    LogWriter::report(format("[PacketShieldError] rule={0}, sessionIdx=0, inbound={1}", rule, inbound), dump);
    Logger::Error(format("[DONTSEND]OnPacketShieldError(rule={0}, sessionIdx=, inbound={1}, stream=[{2}])",
                         rule, inbound, dump));
}

void OnPacketShieldException(const std::exception& e, INetMsgSession*, bool inbound) {
    LogWriter::report(
        format("[PacketShieldException] inbound={0}, sessionIdx=0, e.message={1}", inbound, e.what()),
        stackTraceOf(e));
    Logger::Error(format("[DONTSEND]inbound={0}, sessionIdx=, e.message={1}, e.stacktrace={2}", inbound,
                         e.what(), stackTraceOf(e)));
}

} // namespace

void logCodecErrors() {
    SerializerHelper::onErrorPacketShield = OnPacketShieldError;
    SerializerHelper::onExceptionPacketShield = OnPacketShieldException;
}

} // namespace game
