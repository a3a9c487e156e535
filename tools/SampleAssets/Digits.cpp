/*
 * Draws numbers without a font, from lines and arcs. strokesOf gives the lines of a digit on a
 * paper 1 wide, and distanceTo measures how far a pixel's middle lies from them. makeDigit and
 * makeTierMark turn that distance into ink, rim and transparency, one pixel at a time. Since both
 * use the same strokes, a change to a digit's form shows in the fight numbers and on the badges.
 */
#include "tools/SampleAssets/Digits.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>
#include <utility>
#include <vector>

#include "core/math/Vector2.h"

namespace game {

// The paper is 1 wide, so it is 84 / 64 = 1.3125 high. The strokes keep between 0.24 and 1.08 of
// that, which leaves room for their thickness and rim.
constexpr int32_t width = 64, height = 84; // pixels

using Stroke = std::vector<Vector2>; // on paper that is 1 wide, from its lower left corner

// A part of an ellipse, angles in degrees from the right, anticlockwise.
static void addArc(Stroke& stroke, Vector2 middle, Vector2 radius, float from, float to) {
    // Both ends are included, which makes 25 points, so an arc of 360 degrees comes back to its
    // first point and leaves no gap.
    constexpr int steps = 24;
    for (int i = 0; i <= steps; ++i) {
        const float angle =
            (from + (to - from) * static_cast<float>(i) / steps) * std::numbers::pi_v<float> / 180;
        // An angle that falls from one end to the other runs clockwise: the 2 goes from 165 to
        // -35, over the top and down the right side. Points are added to what the stroke already
        // holds, so an arc can continue a line.
        stroke.push_back(middle + Vector2(std::cos(angle) * radius.x, std::sin(angle) * radius.y));
    }
}

// A digit has one or two strokes. An unused second one stays empty and draws nothing, because
// distanceTo looks at pairs of neighbouring points.
static std::vector<Stroke> strokesOf(int digit) {
    Stroke one, other;
    switch (digit) {
        case 0:
            addArc(one, {0.5f, 0.66f}, {0.27f, 0.42f}, 0, 360);
            break;
        case 1:
            one = {{0.34f, 0.92f}, {0.56f, 1.08f}, {0.56f, 0.24f}};
            break;
        case 2:
            addArc(one, {0.5f, 0.82f}, {0.25f, 0.26f}, 165, -35);
            one.insert(one.end(), {{0.25f, 0.24f}, {0.77f, 0.24f}});
            break;
        case 3:
            addArc(one, {0.48f, 0.87f}, {0.24f, 0.21f}, 150, -90);
            addArc(other, {0.48f, 0.45f}, {0.27f, 0.21f}, 90, -150);
            break;
        case 4:
            one = {{0.64f, 0.24f}, {0.64f, 1.08f}, {0.22f, 0.5f}, {0.8f, 0.5f}};
            break;
        case 5:
            one = {{0.74f, 1.08f}, {0.32f, 1.08f}, {0.28f, 0.72f}};
            // The arc begins at about (0.30, 0.70), close to the last point of the line before it,
            // (0.28, 0.72), so the short piece between them isn't seen as a corner.
            addArc(one, {0.48f, 0.5f}, {0.28f, 0.26f}, 130, -150);
            break;
        case 6:
        case 9:
            addArc(one, {0.5f, 0.48f}, {0.26f, 0.24f}, 0, 360);
            // The tail starts at (0.78 - 0.54, 0.48) = (0.24, 0.48), the leftmost point of the
            // bowl, and rises to about (0.64, 1.10).
            addArc(other, {0.78f, 0.48f}, {0.54f, 0.64f}, 180, 105);
            break;
        case 7:
            one = {{0.24f, 1.08f}, {0.78f, 1.08f}, {0.44f, 0.24f}};
            break;
        default:
            addArc(one, {0.5f, 0.87f}, {0.22f, 0.21f}, 0, 360);
            addArc(other, {0.5f, 0.45f}, {0.27f, 0.22f}, 0, 360);
    }
    if (digit == 9) { // a six upside down
        for (Stroke* stroke : {&one, &other}) {
            // Half a turn about (0.5, 0.66), the middle of the digit: the bowl's middle moves from
            // (0.5, 0.48) to (0.5, 0.84).
            for (Vector2& each : *stroke) each = Vector2(1, 1.32f) - each;
        }
    }
    return {one, other};
}

static float distanceTo(const std::vector<Stroke>& strokes, const Vector2& point) {
    // Farther than any place on the paper, so the first piece of a stroke replaces it.
    float least = 9;
    for (const Stroke& stroke : strokes) {
        for (std::size_t i = 1; i < stroke.size(); ++i) {
            const Vector2 way = stroke[i] - stroke[i - 1], from = point - stroke[i - 1];
            // The lower bound avoids a division by zero where two points in a row are the same.
            const float length = std::max(Vector2::Dot(way, way), 1e-6f);
            // The share of the way along the piece that lies nearest to the point. Keeping it from
            // 0 to 1 measures from the end points beyond the ends, which makes the ends of strokes
            // round.
            const float part = std::clamp(Vector2::Dot(from, way) / length, 0.0f, 1.0f);
            least = std::min(least, (from - way * part).magnitude());
        }
    }
    return least;
}

Picture makeDigit(int digit, bool isBold) {
    const std::vector<Stroke> strokes = strokesOf(digit);
    // Half the thickness of a stroke and the width of the rim around it, both on the paper: 0.09
    // is 5.76 pixels to each side of the line.
    const float thick = isBold ? 0.115f : 0.09f, rim = isBold ? 0.09f : 0.075f, pixel = 1.0f / width;
    Picture picture(width, height);
    for (int32_t y = 0; y < height; ++y) {
        for (int32_t x = 0; x < width; ++x) {
            const Vector2 point((static_cast<float>(x) + 0.5f) * pixel,
                                (static_cast<float>(y) + 0.5f) * pixel);
            const float away = distanceTo(strokes, point);
            const auto covers = [&](float radius) {
                // Softens the edge over one pixel: a pixel's middle right on the edge gets 0.5,
                // half a pixel further in it gets 1 and half a pixel out 0.
                return std::clamp((radius - away) / pixel + 0.5f, 0.0f, 1.0f);
            };
            // The digit is a little darker at its foot, 0.82 there against about 1 at its top.
            const float ink = covers(thick), light = 0.82f + 0.18f * point.y / 1.3f;
            const auto over = [&](float dark) { return dark + (light - dark) * ink; };
            // Colour goes from the dark rim to the light digit by ink, while the opacity reaches
            // as far as the rim. The rim is thus what shows between the two radii.
            picture.setPixel(x, y, {over(0.16f), over(0.09f), over(0.12f), covers(thick + rim)});
        }
    }
    return picture;
}

Picture makeTierMark(int tier) {
    constexpr int32_t size = 64;
    constexpr float pixel = 1.0f / size;
    const std::string digits = std::to_string(tier);
    // The width is what one digit takes up in the row, less than its paper so that two stand close
    // together. It hides the file's width of the same name here.
    const float scale = digits.size() > 1 ? 0.42f : 0.56f, width = scale * 0.78f;
    std::vector<std::pair<std::vector<Stroke>, Vector2>> numbers; // with their lower left corners
    for (std::size_t i = 0; i < digits.size(); ++i) {
        // Puts the row in the middle of the badge. A lone digit has -0.5 here, and its corner
        // comes to 0.5 - 0.56 / 2 = 0.22. For a 10 the middles of the digits lie at about 0.34 and
        // 0.66. The height uses 0.66, the middle of the strokes.
        const float fromMiddle = static_cast<float>(i) - static_cast<float>(digits.size()) / 2;
        numbers.emplace_back(strokesOf(digits[i] - '0'),
                             Vector2(0.5f + fromMiddle * width - (scale - width) / 2, 0.5f - scale * 0.66f));
    }
    Picture picture(size, size);
    for (int32_t y = 0; y < size; ++y) {
        for (int32_t x = 0; x < size; ++x) {
            const Vector2 point((static_cast<float>(x) + 0.5f) * pixel,
                                (static_cast<float>(y) + 0.5f) * pixel);
            const float fromMiddle = (point - Vector2(0.5f, 0.5f)).magnitude();
            const auto covers = [&](float away, float radius) {
                return std::clamp((radius - away) / pixel + 0.5f, 0.0f, 1.0f);
            };
            float ink = 0;
            for (const auto& [strokes, corner] : numbers) {
                // The point is brought onto the digit's own paper, and the distance back to the
                // badge's measure. Without the second step the lines of two small digits would be
                // thicker than planned.
                const float away = distanceTo(strokes, (point - corner) * (1 / scale)) * scale;
                ink = std::max(ink, covers(away, 0.05f));
            }
            const float ground = covers(fromMiddle, 0.41f), light = 0.75f + 0.25f * point.y;
            // Works out one colour channel: from rim to ground by the disc of 0.41, then to the
            // number by ink. Pixels with any ink are left out of the shading, so the number is
            // equally bright from top to bottom.
            const auto mixed = [&](float rim, float below, float number) {
                const float box = rim + (below - rim) * ground;
                return (box + (number - box) * ink) * (ink > 0 ? 1 : light);
            };
            picture.setPixel(x, y,
                             {mixed(0.95f, 0.36f, 1), mixed(0.76f, 0.2f, 0.95f), mixed(0.4f, 0.55f, 0.8f),
                              covers(fromMiddle, 0.49f)});
        }
    }
    return picture;
}

} // namespace game
