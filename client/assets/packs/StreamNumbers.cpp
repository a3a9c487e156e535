/*
 * Reads and writes numbers and texts of binary streams. Two templates copy a value's bytes as they
 * lie in memory, and the length before a text passes through them byte by byte. Reading checks the
 * stream, while writing leaves that to the caller.
 */
#include "client/assets/packs/StreamNumbers.h"

#include <bit>
#include <istream>
#include <ostream>

#include "core/generic/Exception.h"

namespace game::StreamNumbers {

namespace {

// No bytes are swapped, so a big-endian machine would use another format.
static_assert(std::endian::native == std::endian::little);

template <class T>
T read(std::istream& stream) {
    T value;
    if (!stream.read(reinterpret_cast<char*>(&value), sizeof value)) throw EndOfStreamException();
    return value;
}

template <class T>
void writeNumber(std::ostream& stream, T value) {
    stream.write(reinterpret_cast<const char*>(&value), sizeof value);
}

} // namespace

int32_t readInt32(std::istream& stream) {
    return read<int32_t>(stream);
}

int64_t readInt64(std::istream& stream) {
    return read<int64_t>(stream);
}

std::string readText(std::istream& stream, uint32_t longest) {
    uint32_t length = 0;
    for (int shift = 0;; shift += 7) {
        const auto byte = read<uint8_t>(stream);
        length |= static_cast<uint32_t>(byte & 0x7F) << shift;
        // Comes before the allocation, so a damaged length can't claim more than `longest` bytes.
        // A fifth length byte has shift 28 and throws.
        if (length > longest || shift > 21) throw FormatException("A text is too long");
        if (!(byte & 0x80)) break;
    }
    std::string text(length, 0);
    if (!stream.read(text.data(), length)) throw EndOfStreamException();
    return text;
}

void write(std::ostream& stream, int32_t value) {
    writeNumber(stream, value);
}

void write(std::ostream& stream, int64_t value) {
    writeNumber(stream, value);
}

void write(std::ostream& stream, const std::string& text) {
    auto left = static_cast<uint32_t>(text.size());
    // The lowest 7 bits go first, and bit 0x80 says that more follow: 300 becomes 0xAC 0x02, read
    // back as 44 + (2 << 7).
    for (; left >= 0x80; left >>= 7) writeNumber(stream, static_cast<uint8_t>(left | 0x80));
    writeNumber(stream, static_cast<uint8_t>(left));
    stream.write(text.data(), static_cast<std::streamsize>(text.size()));
}

} // namespace game::StreamNumbers
