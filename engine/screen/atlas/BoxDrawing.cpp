/*
 * Paints a style's box from each pixel's distance to a rounded outline and stores the colours as
 * shares of a reference colour. In draw the edge lies over the filling, that over the foot, and
 * the shadow lies under them all. Whoever shows the picture multiplies it by white, which starts
 * from the same brightest colour that draw divides by, so the two must keep using the same one.
 */
#include "engine/screen/atlas/BoxDrawing.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "core/math/Vector2.h"

namespace game {

using Parts = std::array<float, 4>;

static Parts partsOf(const Color& color) {
    return {color.r, color.g, color.b, color.a};
}

// The colour of a box in the middle of its height.
static Parts filling(const Style::Data& style) {
    const Parts top = partsOf(style.top), bottom = partsOf(style.bottom);
    Parts middle;
    for (std::size_t i = 0; i < middle.size(); ++i) middle[i] = (top[i] + bottom[i]) / 2;
    return middle;
}

// Puts one colour over another, as painters mix them: the result is not multiplied by its opacity.
static Parts over(Parts upper, const Parts& lower) {
    // With an upper opacity of 0.5 over an opaque colour, rest is 0.5 and all is 1, so each gives
    // half. Where both are clear, all is 0 and the division is left out.
    const float rest = lower[3] * (1 - upper[3]), all = upper[3] + rest;
    for (std::size_t i = 0; i < 3 && all > 0; ++i) upper[i] = (upper[i] * upper[3] + lower[i] * rest) / all;
    upper[3] = all;
    return upper;
}

// Takes the larger of filling and full edge for each part. The floor of 1/255 keeps draw from
// dividing by zero.
static Parts brightest(const Style::Data& style) {
    const Parts inside = filling(style), edge = over(partsOf(style.edge), inside);
    Parts most;
    for (std::size_t i = 0; i < most.size(); ++i) most[i] = std::max({inside[i], edge[i], 1 / 255.0f});
    return most;
}

// Scales the reference by the gradient's value at this height over its value in the middle. A part
// with 1.0 at the top and 0.6 at the bottom has 0.8 in the middle, so at height 1 it grows by
// 1.25. A part that is 0 in the middle is not scaled.
Color BoxDrawing::white(const Style::Data& style, float height) {
    const Parts top = partsOf(style.top), bottom = partsOf(style.bottom), middle = filling(style);
    Parts white = brightest(style);
    for (std::size_t i = 0; i < white.size(); ++i) {
        if (middle[i] > 0) white[i] *= std::max(0.0f, bottom[i] + (top[i] - bottom[i]) * height) / middle[i];
    }
    return {white[0], white[1], white[2], white[3]};
}

static float share(float value) {
    return std::clamp(value, 0.0f, 1.0f);
}

// How far a place is from the box.
float BoxDrawing::outside(float x, float y) const {
    // Negative results are inside. With inner 8 and radius 4, half is 8.5 and the rounding starts
    // at 4.5: the place (8, 0) gives 3.5 - 4 = -0.5, half a pixel within the edge.
    const float half = static_cast<float>(inner) + 0.5f;
    const Vector2 corner = Vector2(std::abs(x), std::abs(y)) - Vector2::one * (half - radius);
    const float within = std::min(std::max(corner.x, corner.y), 0.0f);
    return Vector2::Max(corner, Vector2::zero).magnitude() + within - radius;
}

// How much there is of the fine line, and of the stud where it turns.
float BoxDrawing::rimAt(float x, float y) const {
    if (rim <= 0) return 0;
    // The stud is a diamond, centred 1.7 rims in from both sides. The line is strongest one rim
    // inside the outline and reaches only 0.4 there.
    const float corner = static_cast<float>(inner) + 0.5f - rim * 1.7f;
    const float stud = std::abs(std::abs(x) - corner) + std::abs(std::abs(y) - corner) - rim * 0.9f;
    return std::max(share(0.5f - stud), 0.4f * share(1 - std::abs(outside(x, y) + rim)));
}

Drawing BoxDrawing::draw() const {
    const int32_t reach = inner + outer, side = 2 * reach + 1;
    const Parts white = brightest(style), inside = filling(style);
    Parts foot = inside;
    for (std::size_t i = 0; i < 3; ++i) foot[i] *= 0.5f;
    Drawing drawing{-reach, reach + 1, side, side, {}};
    for (int32_t row = reach; row >= -reach; --row) {
        for (int32_t column = -reach; column <= reach; ++column) {
            const auto x = static_cast<float>(column), y = static_cast<float>(row);
            // In the lower half the face is measured lip pixels further down, so it ends that much
            // higher than the box. The strip left between the two shows the foot.
            const float away = outside(x, y), face = row < 0 ? outside(x, y - lip) : away;
            Parts edge = partsOf(style.edge);
            edge[3] *= std::max(share(face + line + 0.5f), rimAt(x, y));
            Parts pixel = over(edge, inside);
            pixel[3] *= share(0.5f - face);
            if (lip > 0) pixel = over(pixel, {foot[0], foot[1], foot[2], foot[3] * share(0.5f - away)});
            if (shadow > 0) { // the light comes from above
                // With a shadow of 10, its outline is moved down by 3 pixels, and it fades from 3
                // pixels inside that outline to 7 outside. Squaring makes it fade softly.
                const float dark = 1 - share((outside(x, y + shadow * 0.3f) + shadow * 0.3f) / shadow);
                pixel = over(pixel, {0, 0, 0, dark * dark * 0.6f});
            }
            for (std::size_t i = 0; i < pixel.size(); ++i) {
                drawing.pixels.push_back(static_cast<uint8_t>(std::lround(share(pixel[i] / white[i]) * 255)));
            }
        }
    }
    return drawing;
}

} // namespace game
