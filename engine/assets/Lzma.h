#pragma once

#include <array>
#include <cstdint>
#include <iosfwd>

// Plain LZMA data, without a header and an end mark: whoever reads them knows their properties and both
// sizes. Damaged data throw FormatException or EndOfStreamException, all else another one.
namespace game::Lzma {

// As the format has them: (pb * 5 + lp) * 9 + lc, then the size of the dictionary, 32 bits little-endian.
using Properties = std::array<uint8_t, 5>;
// Those of what `compress` writes: lc 3, lp 0, pb 2, 2 MiB.
inline constexpr Properties properties{0x5D, 0, 0, 0x20, 0};

// Packs so many bytes of a stream into another one. Gives the size of what it wrote.
uint64_t compress(std::istream& from, uint64_t size, std::ostream& to);
void decompress(const Properties& properties, std::istream& from, uint64_t packedSize, std::ostream& to,
                uint64_t size);

} // namespace game::Lzma
