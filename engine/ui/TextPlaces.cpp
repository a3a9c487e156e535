/*
 * Measures on construction where the characters of a label's lines stand, then answers from these
 * numbers without asking the label again, so a changed text needs a new object. Each line keeps
 * the place where it begins and its x edges, one more than it has units; its begin plus an index
 * into the edges is a place.
 */
#include "engine/ui/TextPlaces.h"

#include <algorithm>

#include "core/text/Utf16.h"
#include "engine/ui/Label.h"

namespace game {

// Two units where the first of them is one half.
static char32_t characterAt(const std::u16string& units, std::size_t at) {
    if (at + 1 == units.size() || !isSecondHalf(units[at + 1])) return units[at];
    // Each half carries ten bits: D83D and DE00 give 0x10000 + 0xF400 + 0x200 = 0x1F600.
    return 0x10000 + ((units[at] & 0x3FFu) << 10) + (units[at + 1] & 0x3FFu);
}

TextPlaces::TextPlaces(const Label& label) : height_(Font::lineHeight(label.letterSize())) {
    const RichText& all = label.lines();
    const std::u16string text = toUtf16(label.text);
    int32_t begin = 0;
    for (std::size_t i = 0; i < all.lines.size(); ++i) {
        const std::size_t piece = all.lines[i].firstPiece;
        // A line without text has no piece of its own: the next line starts with the same one.
        const bool isEmpty =
            piece == (i + 1 < all.lines.size() ? all.lines[i + 1].firstPiece : all.pieces.size());
        const Vector2 corner = label.cornerOf(i);
        Line& line = lines_.emplace_back(Line{begin, {corner.x}, corner.y - static_cast<float>(i) * height_});
        const std::u16string units = isEmpty ? std::u16string() : toUtf16(all.pieces[piece].text);
        for (std::size_t at = 0; at < units.size(); ++at) {
            const bool isWhole = !isSecondHalf(units[at]);
            // A second half adds no width but still an edge, so that edges and units stay in step.
            const float width =
                isWhole ? Font::width(label.font, characterAt(units, at), label.letterSize()) : 0;
            line.edges.push_back(line.edges.back() + width);
        }
        begin += static_cast<int32_t>(line.edges.size()) - 1;
        // A line break is in the text but in no line. In "ab\ncd" the second line thus begins at
        // 3, while a wrapped line goes on without a gap.
        if (begin < std::ssize(text) && text[begin] == '\n') ++begin;
    }
}

const TextPlaces::Line& TextPlaces::lineOf(int32_t place) const {
    // Finds the first line that begins after the place and takes the one before it. With lines at
    // 0 and 3, place 2 is in the first and 3 in the second.
    const auto after = std::ranges::upper_bound(lines_, place, {}, &Line::begin);
    return after == lines_.begin() ? *after : *std::prev(after);
}

TextPlaces::Box TextPlaces::at(int32_t place) const {
    const Line& line = lineOf(place);
    const std::size_t i = std::min<std::size_t>(std::max(place - line.begin, 0), line.edges.size() - 1);
    return {{line.edges[i], line.top - height_}, {line.edges[i], line.top}};
}

std::vector<TextPlaces::Box> TextPlaces::between(int32_t from, int32_t to) const {
    std::vector<Box> boxes;
    for (const Line& line : lines_) {
        const auto last = static_cast<int32_t>(line.edges.size()) - 1;
        // Cuts the range to this line: in "ab\ncd", 1 to 4 gives 1 to 2 in the first line and 0 to
        // 1 in the second.
        const int32_t begin = std::max(from - line.begin, 0), end = std::min(to - line.begin, last);
        if (begin >= end) continue;
        boxes.push_back({{line.edges[begin], line.top - height_}, {line.edges[end], line.top}});
    }
    return boxes;
}

int32_t TextPlaces::nearest(Vector2 point) const {
    // Counts lines downwards from the top of the first; points above or below the text go to the
    // first or last line.
    const auto down = static_cast<std::ptrdiff_t>((lines_[0].top - point.y) / height_);
    const Line& line = lines_[std::clamp<std::ptrdiff_t>(down, 0, std::ssize(lines_) - 1)];
    const auto distance = [&](float edge) { return std::abs(edge - point.x); };
    const auto edge = std::ranges::min_element(line.edges, {}, distance);
    return line.begin + static_cast<int32_t>(edge - line.edges.begin());
}

} // namespace game
