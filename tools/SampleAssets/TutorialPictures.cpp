/*
 * Paints the tutorial pictures from formulas instead of image files. Each one hands draw() a
 * function that gives the colour at a point of the unit square, so shapes are written in fractions
 * of the picture and not in pixels. Edges are softened by multiplying a distance and clamping it
 * to 0 to 1.
 */
#include "tools/SampleAssets/TutorialPictures.h"

#include <algorithm>
#include <cmath>

#include "core/math/Vector2.h"

namespace game {

constexpr Color gold{0.96f, 0.78f, 0.4f, 1}, rim{0.1f, 0.07f, 0.03f, 1};

// The colour of each point, from (0, 0) at the lower left to (1, 1).
template <class ColorAt>
static Picture draw(int32_t width, int32_t height, const ColorAt& colorAt) {
    Picture picture(width, height);
    for (int32_t y = 0; y < height; ++y) {
        for (int32_t x = 0; x < width; ++x) {
            // The half takes the middle of a pixel, which keeps the picture symmetric.
            picture.setPixel(x, y,
                             colorAt(Vector2((static_cast<float>(x) + 0.5f) / static_cast<float>(width),
                                             (static_cast<float>(y) + 0.5f) / static_cast<float>(height))));
        }
    }
    return picture;
}

// How far a point lies outside of a box around the middle, with round corners.
static float outside(Vector2 point, float halfSize, float radius) {
    // The result is negative inside. With 0.43 and 0.16 the middle gives -0.43 and the point
    // (0.93, 0.5), on the edge, gives 0.
    const float x = std::abs(point.x - 0.5f) - halfSize + radius;
    const float y = std::abs(point.y - 0.5f) - halfSize + radius;
    return Vector2(std::max(x, 0.0f), std::max(y, 0.0f)).magnitude() + std::min(std::max(x, y), 0.0f) -
           radius;
}

Picture makeTutorialFrame() {
    return draw(128, 128, [](Vector2 point) {
        const float away = std::abs(outside(point, 0.43f, 0.16f));
        // Full up to 0.02 from the edge and gone at 0.03, where the glow, still about 0.35, takes
        // over.
        const float line = std::clamp((0.03f - away) * 100, 0.0f, 1.0f);
        const float glow = 0.6f * std::exp(-away * away * 600);
        return Color{gold.r, gold.g, gold.b, std::max(line, glow)};
    });
}

Picture makeTutorialArrow() {
    return draw(96, 64, [](Vector2 point) {
        const float fromMiddle = std::abs(point.y - 0.5f);
        // A head that grows from the tip on, then the shaft.
        const float head = std::min((point.x - 0.04f) * 0.8f - fromMiddle, (0.5f - point.x) * 1.5f);
        const float shaft = std::min({0.15f - fromMiddle, point.x - 0.3f, (0.96f - point.x) * 1.5f});
        const float within = std::max(head, shaft);
        // Gold starts 0.05 inside the shape while the alpha below is full from 0.025 on, so a dark
        // rim stays between them.
        const float ink = std::clamp((within - 0.05f) * 40, 0.0f, 1.0f);
        const auto over = [&](float dark, float light) { return dark + (light - dark) * ink; };
        return Color{over(rim.r, gold.r), over(rim.g, gold.g), over(rim.b, gold.b),
                     std::clamp(within * 40, 0.0f, 1.0f)};
    });
}

Picture makeTutorialSheen() {
    return draw(64, 32, [](Vector2 point) {
        const float x = 2 * point.x - 1, y = 2 * point.y - 1;
        // Strongest in the middle, at 0.08, and zero at all four borders.
        return Color{1, 1, 1, 0.08f * (1 - x * x) * (1 - y * y)};
    });
}

} // namespace game
