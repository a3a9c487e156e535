#pragma once

namespace game {

// Whether something of that chance happens: never at 0, always from 1 on. One draw.
template <class Random>
bool happens(float chance, Random& random) {
    return random.NextFloat() < chance || chance >= 1; // a draw can be exactly 1
}

} // namespace game
