/*
 * Draws the texts of the interface painter. Labels and captions are both taken apart into pieces
 * for drawPiece(), which settles the color and draws either a sprite or letters, with rim, raised
 * edge and lines where asked for. drawText() does the letters: it picks a glyph size from the
 * scale on the picture, takes each glyph from the atlas and adds it to the batch as a quad.
 */
#include <cmath>
#include <span>

#include "engine/assets/Assets.h"
#include "engine/look/Relief.h"
#include "engine/screen/InterfacePainter.h"
#include "engine/ui/Caption.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"

namespace game {

void InterfacePainter::drawLabel(const Label& label, const Place& place) {
    const TextInput* input = TextInput::focused();
    const bool isWritten = input && input->label == &label;
    // The selection comes before the letters and the caret after them, so one lies under the text
    // and the other over it.
    if (isWritten) drawSelection(label, input->marks(), place);
    const RichText& text = label.lines();
    for (std::size_t line = 0; line < text.lines.size(); ++line) {
        const bool last = line + 1 == text.lines.size();
        // A line ends where the next one begins, and the last one with the list. A line without
        // pieces gives an empty range.
        const std::size_t end = last ? text.pieces.size() : text.lines[line + 1].firstPiece;
        for (std::size_t i = text.lines[line].firstPiece; i < end; ++i) {
            drawPiece({label.font, label.style, label.color}, text.pieces[i], label.cornerOf(line), place);
        }
    }
    if (isWritten) drawCaret(label, input->marks(), place);
}

// The style that says how they look: their own, else that of the box they stand on.
const Style& InterfacePainter::styleOf(const Letters& letters, const Place& place) {
    return letters.own && letters.own->text.a > 0 ? letters.own : place.ground;
}

void InterfacePainter::drawCaption(const Graphic& graphic, const Place& place) {
    const Caption caption = Caption::of(graphic);
    const Letters letters{nullptr, caption.style, {1, 1, 1, graphic.color.a}};
    for (const RichText::Piece& each : caption.text.pieces) drawPiece(letters, each, caption.corner, place);
}

void InterfacePainter::drawPiece(const Letters& letters, const RichText::Piece& piece, Vector2 corner,
                                 const Place& place) {
    const Style& style = styleOf(letters, place);
    Color color = style ? style->text * letters.color : letters.color;
    if (piece.color.present()) {
        // A piece's own color replaces the one from label and style but still fades with the
        // label.
        color = *piece.color;
        color.a *= letters.color.a;
    }
    const float left = corner.x + piece.x, top = corner.y - piece.y;
    if (!piece.sprite.empty()) {
        const auto* sprite = Assets::find<Texture>("sprites/" + piece.sprite);
        if (!sprite) return;
        // A square as wide as the piece, in the middle of its height: with a height of 40 and a
        // width of 30 it starts 35 below the top and leaves 5 on both sides.
        const Vector2 low{left, top - (piece.height + piece.width) / 2};
        batch_.add({textures_.of(sprite)}, place.at,
                   QuadBatch::box(low, low + Vector2(piece.width, piece.width)),
                   QuadBatch::box({0, 0}, {1, 1}), {1, 1, 1, letters.color.a * place.opacity}, place.clip);
        return;
    }
    const Typeface* face = faces_.first(letters.font);
    if (!face) return;
    const Vector2 foot{left, top - face->baseline() * piece.size};
    if (letters.own && letters.own->outlined) {
        // The lip shrinks with the letters: a piece of 30 in a style of 60 gets half of it.
        const float part = letters.own->size > 0 ? piece.size / letters.own->size : 1;
        const float lip = std::floor(Relief::of(*letters.own).lip * part * pixelsOf(place));
        const Vector2 rim[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1.6f - lip}, {-1, -lip}, {1, -lip}};
        // With a lip the rim also goes around its lower end; without one, the last two ways would
        // only repeat the first two.
        for (const Vector2 way : std::span(rim).subspan(0, lip > 0 ? 6 : 4)) {
            drawText(letters, piece, foot, {0.03f, 0.04f, 0.06f, color.a * 0.9f}, place, way);
        }
        const Color dark{color.r * 0.5f, color.g * 0.34f, color.b * 0.14f, color.a};
        // One layer for each pixel, from the lowest up, so there are no gaps: a lip of 3 gives -3,
        // -2 and -1. The face of the letters then covers them.
        for (float down = lip; down > 0; --down) drawText(letters, piece, foot, dark, place, {0, -down});
    }
    drawText(letters, piece, foot, color, place, {});
    const auto line = [&](float above) {
        const float y = foot.y + above * piece.size;
        drawBox({left, y}, {left + piece.width, y + piece.size * 0.06f}, color, place);
    };
    if (piece.underlined) line(-0.15f);
    if (piece.struck) line(0.25f);
}

// Letters are drawn as large as they are seen, all moved by so many pixels.
void InterfacePainter::drawText(const Letters& letters, const RichText::Piece& piece, Vector2 foot,
                                const Color& color, const Place& place, Vector2 way) {
    const float scale = pixelsOf(place);
    constexpr float most = 400;
    const auto pixels = static_cast<uint16_t>(std::lround(std::min(piece.size * scale, most)));
    if (pixels == 0) return;
    QuadBatch::Look look = atlasLook(place);
    // Exact needs one glyph pixel for one picture pixel, which slanted letters and those above the
    // limit do not have.
    look.exact = look.exact && !piece.italic && piece.size * scale <= most;
    // Units for one glyph pixel. A size of 500 at scale 2 would need 1000 pixels but is drawn with
    // 400, so each covers 500 / 400 = 1.25 units.
    const float pixel = look.exact ? 1 / scale : piece.size / static_cast<float>(pixels);
    const Style& style = styleOf(letters, place);
    const bool bold = piece.bold || (style && style->bold);
    Vector2 pen = foot;
    for (const auto& [face, text] : faces_.split(letters.font, piece.text)) {
        const bool colored = face->colored();
        const Color tint = colored ? Color{1, 1, 1, color.a} : color;
        for (const Typeface::Letter& letter : face->shape(text)) {
            const GlyphAtlas::Key key{face, {static_cast<uint16_t>(letter.glyph), pixels, bold, 0}};
            const auto& glyph = atlas_.find(key, [&] { return face->draw(letter.glyph, pixels, bold); });
            // Rounded before the shift is added, so that rim and face keep their distance in whole
            // letters.
            const Vector2 at = settle(pen + Vector2(letter.x, letter.y) * piece.size, place) + way * pixel;
            // Moves on before the test below, so that a space, which has no quad, still takes its
            // room.
            pen.x += letter.advance * piece.size;
            if (glyph.high.x <= glyph.low.x || (colored && way.magnitude() > 0)) continue;
            QuadBatch::Corners corners = QuadBatch::box(at + glyph.low * pixel, at + glyph.high * pixel);
            if (piece.italic) {
                // Slants around the foot line: 10 units above it move 2 to the right, and what
                // hangs below moves left.
                for (Vector2& each : corners) each.x += (each.y - at.y) * 0.2f;
            }
            batch_.add(look, place.at, corners, QuadBatch::box(glyph.from, glyph.to), lit(tint, place),
                       place.clip);
        }
    }
}

} // namespace game
