#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// Shows a text with tags character by character: every tag around the visible ones is closed again.
//
//     TextScroller text("<b>Oh</b>, you!");
//     text.build(1); // "<b>O</b>"
class TextScroller {
public:
    struct Tag {
        std::string tag;     // "<color=#77aaee>"
        std::string endtag;  // "</color>"
        std::string tagtype; // "color"

        explicit Tag(std::string tag);
    };
    // Characters in a row within the same tags.
    struct Part {
        std::vector<Tag> tags; // the outermost first
        std::string parttext;
    };

    int32_t totalLength; // from no character to all: their number and one more
    std::vector<Part> parts;

    explicit TextScroller(std::string_view txt);
    std::string build(int32_t len) const; // with so many characters, each one whole

    // Tags that do not pair up are text.
    static std::vector<Part> buildParts(std::string_view txt);
};

} // namespace game
