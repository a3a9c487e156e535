#pragma once

#include <cstdint>
#include <span>

namespace game {

class ISyncObjectNullable;

// Lines of "packetlogs.txt" in the working folder, for developers.

// A packet that has not wholly arrived.
void logWaitingPacket(std::span<const uint8_t> begin, int32_t length);
// The plain fields of a message, but for keys and passwords.
void logReceivedPacket(ISyncObjectNullable& message);

} // namespace game
