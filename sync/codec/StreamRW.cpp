/*
 * Turns 16-bit and 32-bit numbers into arrays of 2 or 4 bytes and back, and passes these to the
 * two span overloads, which are the only ones that touch the stream.
 */
#include "sync/codec/StreamRW.h"

#include <array>

#include "sync/codec/ByteOperator.h"
#include "sync/codec/MemoryStream.h"

namespace game {

int32_t StreamRW::Write(MemoryStream& stream, uint16_t value) {
    std::array<uint8_t, 2> bytes;
    ByteOperator::ToBytes(bytes, value);
    return Write(stream, bytes);
}

int32_t StreamRW::Write(MemoryStream& stream, uint32_t value) {
    std::array<uint8_t, 4> bytes;
    ByteOperator::ToBytes(bytes, value);
    return Write(stream, bytes);
}

int32_t StreamRW::Write(MemoryStream& stream, std::span<const uint8_t> bytes) {
    stream.write(bytes);
    return static_cast<int32_t>(bytes.size());
}

int32_t StreamRW::Read(MemoryStream& stream, uint16_t& value) {
    // Zeroed first, because the number is made from both bytes even when the stream ends early;
    // the count, 1 instead of 2, tells the caller.
    std::array<uint8_t, 2> bytes{};
    const int32_t count = Read(stream, bytes);
    value = ByteOperator::ToUSHORT(bytes);
    return count;
}

int32_t StreamRW::Read(MemoryStream& stream, uint32_t& value) {
    std::array<uint8_t, 4> bytes{};
    const int32_t count = Read(stream, bytes);
    value = ByteOperator::ToUINT(bytes);
    return count;
}

int32_t StreamRW::Read(MemoryStream& stream, std::span<uint8_t> bytes) {
    return static_cast<int32_t>(stream.read(bytes));
}

} // namespace game
