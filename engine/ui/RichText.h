#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/math/Vector2.h"
#include "core/values/Color.h"

namespace game {

// A text with tags, read and broken into lines:
//
//     <color=#FF8000> <color=red> <#FF8000>  <size=30> <size=50%> <size=+4>  <b> <i> <u> <s>
//     <sprite=coin>  <link=chr>name</link>  <indent=19>  <br>
//
// A tag holds until it is closed, </color>, or until the end. What is no tag is shown as it stands.
class RichText {
public:
    // Characters in a row that look alike, or one sprite.
    struct Piece {
        std::string text;
        std::string sprite; // its name or number; none for a text
        Maybe<Color> color; // none for the label's own
        float size = 0;
        bool bold = false, italic = false, underlined = false, struck = false;
        int32_t link = -1; // its number in the table of links
        // The upper left corner, from that of the text, y downwards.
        float x = 0, y = 0;
        float width = 0, height = 0;
    };
    struct Link {
        std::string id;
        std::string text; // what is seen of it
    };
    struct Line {
        std::size_t firstPiece;
        float width;
    };
    struct Measure {
        float size; // of a letter without a tag
        float room; // for a line; words that do not fit begin the next
        float (*widthOf)(const void* font, char32_t character, float size);
        float (*lineHeight)(float size);
        const void* font;
        bool tags; // or all is shown as it stands
    };

    std::vector<Piece> pieces;
    std::vector<Line> lines;
    std::vector<Link> links;
    float width = 0, height = 0;
    bool shortened = false;

    static RichText read(std::string_view text, const Measure& measure);
    // Takes away what lies beyond that room. A line that loses something ends in "…".
    using WidthOf = std::function<float(char32_t character, float size)>;
    void shorten(Vector2 room, const WidthOf& widthOf);
    std::string plain() const; // without tags and sprites

private:
    void shortenLine(std::size_t line, float room, const WidthOf& widthOf);
};

} // namespace game
