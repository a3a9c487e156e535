#pragma once

#include <cstdint>
#include <span>

#include "sync/codec/ByteBuffer.h"

namespace game {

struct MemoryStream;

// Numbers (least significant byte first) and byte runs at the position of a stream. Each call returns how
// many bytes it wrote or read; a number that was not read whole must not be used.
class StreamRW {
public:
    ByteBuffer Buffer; // scratch arrays of the codec that owns this

    static int32_t Write(MemoryStream& stream, uint16_t value);
    static int32_t Write(MemoryStream& stream, uint32_t value);
    static int32_t Write(MemoryStream& stream, std::span<const uint8_t> bytes);
    static int32_t Read(MemoryStream& stream, uint16_t& value);
    static int32_t Read(MemoryStream& stream, uint32_t& value);
    static int32_t Read(MemoryStream& stream, std::span<uint8_t> bytes);
};

} // namespace game
