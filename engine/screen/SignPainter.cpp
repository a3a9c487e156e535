/*
 * Draws signs: a picture in the middle of a box and, if there is one, a smaller picture at its
 * upper left corner. drawSign() works out centres and sizes, and drawIcon() turns each picture
 * into a letter of an icon face, gets its drawing through the atlas and adds it to the batch.
 */
#include <algorithm>
#include <cmath>

#include "engine/screen/InterfacePainter.h"

namespace game {

// Turns the drawing into light greys, which take any colour.
static Drawing paintable(Drawing drawing) {
    const auto greyOf = [&](std::size_t i) {
        const uint8_t* pixel = &drawing.pixels[i];
        return 0.3f * pixel[0] + 0.59f * pixel[1] + 0.11f * pixel[2];
    };
    // Pixels count by their alpha, so the empty surroundings don't darken the mean. The 1 hardly
    // matters beside real sums.
    float sum = 0, seen = 1;
    for (std::size_t i = 0; i < drawing.pixels.size(); i += 4) {
        sum += greyOf(i) * drawing.pixels[i + 3];
        seen += drawing.pixels[i + 3];
    }
    constexpr float mean = 175;
    // A mean grey of 70 gives a factor of 2.5: 100 becomes 250, and 120 stops at 255. A black or
    // empty drawing has a sum of 0, hence the smallest divisor of 1.
    const float brighter = mean * seen / std::max(sum, 1.0f);
    for (std::size_t i = 0; i < drawing.pixels.size(); i += 4) {
        const auto grey = static_cast<uint8_t>(std::min(255.0f, greyOf(i) * brighter));
        std::fill_n(&drawing.pixels[i], 3, grey);
    }
    return drawing;
}

void InterfacePainter::drawSign(const Sign& sign, Vector2 low, Vector2 high, const Place& place) {
    const float room = std::min(high.x - low.x, high.y - low.y);
    drawIcon(sign.picture, (low + high) * 0.5f, room * sign.size, sign.color, sign.painted, place);
    if (sign.beside.empty()) return;
    const float small = room * 0.4f;
    // The centre is a little less than half its size from both edges, so it may stick out
    // slightly: for a room of 100 the size is 40 and the centre 18 inside.
    const Vector2 corner{low.x + small * 0.45f, high.y - small * 0.45f};
    drawIcon(sign.beside, corner, small, {1, 1, 1, sign.color.a}, false, place);
}

// Draws the picture on whole pixels.
void InterfacePainter::drawIcon(const std::string& picture, Vector2 center, float size, const Color& color,
                                bool painted, const Place& place) {
    constexpr float em = 0.8f; // of a letter's width
    const float scale = pixelsOf(place);
    // A size of 50 at a scale of 2 gives 80 pixels. Negative sizes become 0 and draw nothing.
    const auto pixels = static_cast<uint16_t>(std::clamp(size * scale * em, 0.0f, 400.0f));
    const auto [face, letter] = faces_.icon(picture);
    if (!face || pixels == 0) return;
    // Whether it is painted belongs to the key, since the grey and the coloured drawing of a
    // letter differ.
    const GlyphAtlas::Key key{face, {static_cast<uint16_t>(letter), pixels, 0, painted}};
    const auto& glyph = atlas_.find(key, [&] {
        Drawing drawing = face->draw(letter, pixels, false);
        return painted ? paintable(std::move(drawing)) : drawing;
    });
    const Vector2 shown = (glyph.high - glyph.low) / scale;
    const Vector2 at = settle(center - shown * 0.5f, place);
    batch_.add(atlasLook(place), place.at, QuadBatch::box(at, at + shown),
               QuadBatch::box(glyph.from, glyph.to), lit(color, place), place.clip);
}

} // namespace game
