#pragma once

#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>
#include <type_traits>

namespace game {

// A real number as an integer, cut towards zero: the one conversion for numbers that may not fit.
//
// What int32 cannot hold, infinities and NaN included, becomes the smallest int32, and likewise for int64.
// uint32 takes the lower half of the int64, so -1 is 4294967295; 8 and 16 bits take the low bits of the
// int32.
template <std::integral T>
requires(sizeof(T) <= 4 || std::signed_integral<T>) T toInteger(double value) {
    constexpr bool wide = sizeof(T) == 8 || std::same_as<T, uint32_t>;
    using Whole = std::conditional_t<wide, int64_t, int32_t>;
    constexpr Whole smallest = std::numeric_limits<Whole>::min();
    constexpr double limit = -static_cast<double>(smallest);
    const double whole = std::trunc(value);
    return static_cast<T>(whole >= -limit && whole < limit ? static_cast<Whole>(whole) : smallest);
}

} // namespace game
