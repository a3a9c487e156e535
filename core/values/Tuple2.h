#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace game {

// A pair of integers that rows and messages carry as one field.
struct Tuple2 {
    int32_t x = 0;
    int32_t y = 0;

    static const Tuple2 zero;

    constexpr Tuple2() = default;
    constexpr Tuple2(int32_t x, int32_t y) : x(x), y(y) {}
    // From "3,4". Throws FormatException for fewer than two numbers; what follows them is ignored.
    explicit Tuple2(std::string_view text);

    // "3,4"
    std::string ToString() const;

    bool operator==(const Tuple2&) const = default;
};

inline constexpr Tuple2 Tuple2::zero;

} // namespace game

template <>
struct std::hash<game::Tuple2> {
    std::size_t operator()(const game::Tuple2& pair) const {
        return std::hash<uint64_t>()(static_cast<uint64_t>(pair.x) << 32 | static_cast<uint32_t>(pair.y));
    }
};
