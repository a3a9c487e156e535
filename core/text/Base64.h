#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// Bytes as a text in the standard Base64 alphabet, "=" at the end where needed, without line ends.
std::string toBase64(std::span<const uint8_t> bytes);
// None for a text that is not exactly of that form.
std::optional<std::vector<uint8_t>> fromBase64(std::string_view text);

} // namespace game
