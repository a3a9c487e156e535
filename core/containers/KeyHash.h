#pragma once

#include <cstdint>
#include <string_view>

// Hashes of keys that may come from outside. They hang on numbers that each process draws anew: whoever sends
// keys cannot choose them to collide. Neither store a hash nor let an order hang on it.
namespace game::KeyHash {

struct Secret {
    uint64_t added;
    uint64_t factor;
};
Secret drawSecret();

inline uint64_t of(uint64_t number) {
    static const Secret secret = drawSecret();
    const auto product = static_cast<unsigned __int128>(number ^ secret.added) * secret.factor;
    return static_cast<uint64_t>(product >> 64) ^ static_cast<uint64_t>(product);
}

uint64_t of(std::string_view text);

} // namespace game::KeyHash
