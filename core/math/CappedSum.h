#pragma once

#include <concepts>
#include <limits>
#include <type_traits>

namespace game {

// What somebody owns does not wrap around: a sum beyond the range of the numbers stops at its end.
template <std::signed_integral T>
constexpr T cappedSum(T a, std::type_identity_t<T> b) {
    T sum{};
    if (!__builtin_add_overflow(a, b, &sum)) return sum;
    return b < 0 ? std::numeric_limits<T>::min() : std::numeric_limits<T>::max();
}

} // namespace game
