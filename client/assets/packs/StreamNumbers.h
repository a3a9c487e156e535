#pragma once

#include <cstdint>
#include <iosfwd>
#include <string>

// Numbers and texts of pack files: little-endian; a text begins with its length in bytes, 7 bits a byte.
// Reading past the end throws EndOfStreamException.
namespace game::StreamNumbers {

int32_t readInt32(std::istream& stream);
int64_t readInt64(std::istream& stream);
// FormatException for one that is longer, in bytes.
std::string readText(std::istream& stream, uint32_t longest = 64 << 10);

void write(std::ostream& stream, int32_t value);
void write(std::ostream& stream, int64_t value);
void write(std::ostream& stream, const std::string& text);

} // namespace game::StreamNumbers
