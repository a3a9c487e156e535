#pragma once

namespace game {

// A colour by its parts from 0 to 1; opaque unless told otherwise.
struct Color {
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 1;

    // One tinted by the other.
    friend constexpr Color operator*(const Color& a, const Color& b) {
        return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
    }
    bool operator==(const Color&) const = default;
};

} // namespace game
