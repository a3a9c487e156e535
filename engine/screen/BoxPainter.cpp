/*
 * Draws a styled box as up to nine quads. drawingOf turns the style's lengths into pixels, the
 * atlas gives the picture for them, and drawStyle lays its corners at their own size and stretches
 * its middle between them. Boxes of different sizes can so share one picture.
 */
#include <algorithm>
#include <cmath>

#include "engine/look/Relief.h"
#include "engine/screen/InterfacePainter.h"
#include "engine/screen/atlas/BoxDrawing.h"

namespace game {

// Key lengths are in half pixels, so close ones share a drawing: 3.3 and 3.6 both give 7.
static uint16_t halves(float length) {
    return static_cast<uint16_t>(std::lround(length * 2));
}

// The drawing for a box with so many pixels for each unit of length. `half` is half of its shorter side, in
// pixels.
static BoxDrawing drawingOf(const Style::Data& style, float half, float pixels, bool pressed) {
    const float radius = std::min(style.radius * pixels, half), line = style.line * pixels;
    const float shadow = std::min(style.shadow * pixels * (pressed ? 0.5f : 1), 200.0f);
    const Relief& relief = Relief::of(style);
    const float lip = std::min(relief.lip * pixels, half / 3), rim = relief.rim * pixels;
    const float corner = std::max({radius + lip, line, rim * 2.5f});
    // Opposite corners must not overlap, so half the shorter side is the limit: corner 8.4 gives
    // 10, but with half 6.5 only 6.
    const auto inner = static_cast<int32_t>(std::min(std::ceil(corner + 1), std::floor(half)));
    const auto outer = static_cast<int32_t>(std::ceil(shadow));
    return {style, radius, line, shadow, lip, rim, inner, outer};
}

// Draws a box: its corners as the atlas has them, and between them their middle row and column, made longer.
void InterfacePainter::drawStyle(const Style& style, Vector2 low, Vector2 high, const Color& tint,
                                 const Place& place) {
    const float pixels = pixelsOf(place);
    if (pixels <= 0) return;
    low = settle(low, place);
    high = settle(high, place);
    const float half = std::min(high.x - low.x, high.y - low.y) * pixels / 2;
    // Less than one pixel across is not drawn; this also keeps the height that colorAt divides by
    // above 0.
    if (half < 0.5f) return;
    const bool pressed = place.light < 1;
    const BoxDrawing drawing = drawingOf(*style, half, pixels, pressed);
    const int32_t inner = drawing.inner, outer = drawing.outer;
    const GlyphAtlas::Key key{
        &*style,
        {halves(drawing.radius), halves(drawing.line), halves(drawing.shadow), static_cast<uint16_t>(inner)}};
    const auto& corners = atlas_.find(key, [&] { return drawing.draw(); });

    const float unit = 1 / pixels, in = static_cast<float>(inner) * unit,
                out = static_cast<float>(outer) * unit;
    // From 10 to 110 with 2 pixels a unit, inner 20 and outer 8, the columns are cut at 6, 20, 100
    // and 114.
    const float x[] = {low.x - out, low.x + in, high.x - in, high.x + out};
    const float y[] = {low.y - out, low.y + in, high.y - in, high.y + out};
    const float pixel = atlas_.pixel();
    const float reach = static_cast<float>(inner + outer) * pixel;
    const Vector2 from = corners.from + Vector2(pixel, -pixel), to = corners.to + Vector2(-pixel, pixel);
    const Vector2 middle = (from + to) * 0.5f;
    // The middle begins and ends at the same place, so a single line of the picture is stretched.
    const float inX[][2] = {{from.x, from.x + reach}, {middle.x, middle.x}, {to.x - reach, to.x}};
    const float inY[][2] = {{from.y, from.y - reach}, {middle.y, middle.y}, {to.y + reach, to.y}};
    // Height is 0 at the bottom edge and 1 at the top, and goes beyond both in the shadow. A
    // pressed box has its shading upside down.
    const auto colorAt = [&](float at) {
        const float height = (at - low.y) / (high.y - low.y);
        return lit(BoxDrawing::white(*style, pressed ? 1 - height : height) * tint, place);
    };
    for (int row = 0; row < 3; ++row) {
        // Where the corners meet, nothing is left between them.
        if (y[row + 1] <= y[row]) continue;
        const Color bottom = colorAt(y[row]), top = colorAt(y[row + 1]);
        for (int column = 0; column < 3; ++column) {
            if (x[column + 1] <= x[column]) continue;
            batch_.add(atlasLook(place), place.at,
                       QuadBatch::box({x[column], y[row]}, {x[column + 1], y[row + 1]}),
                       QuadBatch::box({inX[column][0], inY[row][0]}, {inX[column][1], inY[row][1]}), bottom,
                       top, place.clip);
        }
    }
}

} // namespace game
