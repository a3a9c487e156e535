#pragma once

#include <cstdint>
#include <span>
#include <string_view>

namespace game {

// The bytes of a text, for files, pictures and codecs. The text has to outlive them.
inline std::span<const uint8_t> textBytes(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

} // namespace game
