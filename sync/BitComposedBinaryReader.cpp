/*
 * Reads a text's length and then a view of its bytes, and holds the throw for reading past the
 * end.
 */
#include "sync/BitComposedBinaryReader.h"

#include "core/generic/Exception.h"

namespace game {

std::string_view BitComposedBinaryReader::ReadString() {
    uint64_t size = 0;
    for (int shift = 0;; shift += 7) {
        const uint8_t group = ReadByte();
        // Lowest group first: 0xAC 0x02 gives 44 + (2 << 7) = 300.
        size |= static_cast<uint64_t>(group & 0x7F) << shift;
        if (group < 0x80) break;
        // A fifth group must be the last.
        if (shift == 28) throw FormatException("Bad length of a text.");
    }
    if (size > INT32_MAX) throw FormatException("Bad length of a text.");
    const std::span<const uint8_t> bytes = ReadBytes(size);
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

void BitComposedBinaryReader::throwEndOfStream() {
    throw EndOfStreamException();
}

} // namespace game
