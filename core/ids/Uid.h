#pragma once

#include <cstdint>
#include <string_view>

namespace game {

// The 64-bit identifiers of things, and the hash that makes one from a text.
class Uid {
public:
    // The same in every program.
    static int32_t GetDeterministicHashCode(std::string_view str);
};

} // namespace game
