/*
 * Packs flags into bytes and unpacks them again. The bytes do not tell how many flags they hold,
 * so the reader must know the number.
 */
#include "messages/achievements/CrestComplete.h"

#include "core/text/Format.h"

namespace game::NetMsg {

std::vector<uint8_t> CrestComplete::CompressBoolArray(const std::vector<bool>& boolArray) {
    // Rounds up: 10 flags take (10 + 7) / 8 = 2 bytes, all zero at first.
    std::vector<uint8_t> bytes((boolArray.size() + 7) / 8);
    for (std::size_t i = 0; i < boolArray.size(); ++i) {
        // Flag 9 is bit 1 of byte 1.
        if (boolArray[i]) bytes[i / 8] |= 1 << i % 8;
    }
    return bytes;
}

std::vector<bool> CrestComplete::DecompressBytes(std::span<const uint8_t> compressedBytes,
                                                 int32_t originalSize) {
    // The sign is tested first, as a negative number would turn huge in the cast.
    if (originalSize < 0 || (static_cast<std::size_t>(originalSize) + 7) / 8 > compressedBytes.size())
        throw ArgumentException(
            format("{0} flags do not fit into {1} bytes", originalSize, compressedBytes.size()));
    std::vector<bool> flags(originalSize);
    for (std::size_t i = 0; i < flags.size(); ++i) flags[i] = compressedBytes[i / 8] >> i % 8 & 1;
    return flags;
}

} // namespace game::NetMsg
