#pragma once

#include <cstdint>
#include <span>
#include <string>

namespace game {

// Bytes as a text in the standard Base64 alphabet, "=" at the end where needed, without line ends.
std::string toBase64(std::span<const uint8_t> bytes);

} // namespace game
