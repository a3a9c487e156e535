#include "client/net/CodecErrors.h"

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "sync/codec/DebugTools.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

namespace {

constexpr int32_t dumpedBytes = 128;

// A client's codec has no session.
void OnPacketShieldError(std::string_view rule, MemoryStream& stream, INetMsgSession*, bool inbound) {
    Logger::Error(format("OnPacketShieldError(rule={0}, sessionIdx=, inbound={1}, stream=[{2}])", rule,
                         inbound, DebugTools::Dump(stream, dumpedBytes)));
}

void OnPacketShieldException(const std::exception& e, INetMsgSession*, bool inbound) {
    Logger::Error(format("inbound={0}, sessionIdx=, e.message={1}, e.stacktrace={2}", inbound, e.what(),
                         stackTraceOf(e)));
}

} // namespace

void logCodecErrors() {
    SerializerHelper::onErrorPacketShield = OnPacketShieldError;
    SerializerHelper::onExceptionPacketShield = OnPacketShieldException;
}

} // namespace game
