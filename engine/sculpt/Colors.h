/*
 * Turns hex codes into colours with parts from 0 to 1, and dims or blends colours without clamping
 * the result.
 */
#pragma once

#include <cstdint>

#include "core/values/Color.h"

namespace game {

// 0xFF8000 is orange.
constexpr Color rgb(uint32_t code, float alpha = 1) {
    // 0xFF8000 gives 1, 128 / 255 = 0.502 and 0.
    const auto part = [code](int shift) { return static_cast<float>(code >> shift & 255) / 255; };
    return {part(16), part(8), part(0), alpha};
}

constexpr Color shade(const Color& color, float light) {
    return {color.r * light, color.g * light, color.b * light, color.a};
}

constexpr Color mix(const Color& a, const Color& b, float part) {
    return {a.r + (b.r - a.r) * part, a.g + (b.g - a.g) * part, a.b + (b.b - a.b) * part,
            a.a + (b.a - a.a) * part};
}

} // namespace game
