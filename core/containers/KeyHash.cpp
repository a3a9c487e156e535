/*
 * Draws the secret numbers and hashes text by folding it, 8 bytes at a time, into the number hash.
 */
#include "core/containers/KeyHash.h"

#include <cstring>
#include <random>

namespace game::KeyHash {

Secret drawSecret() {
    std::random_device device;
    const auto draw = [&] { return uint64_t{device()} << 32 | device(); };
    // The lowest bit is set so that the factor is odd and never 0, which would make all hashes
    // equal.
    return {draw(), draw() | 1};
}

uint64_t of(std::string_view text) {
    // Starting from the length keeps "a" apart from "a" with a zero byte after it, since the last
    // part is filled up with zeros.
    uint64_t hash = text.size();
    uint64_t part;
    for (; text.size() > sizeof part; text.remove_prefix(sizeof part)) {
        std::memcpy(&part, text.data(), sizeof part);
        hash = of(hash ^ part);
    }
    part = 0;
    text.copy(reinterpret_cast<char*>(&part), sizeof part);
    return of(hash ^ part);
}

} // namespace game::KeyHash
