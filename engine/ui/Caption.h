#pragma once

#include "engine/look/Style.h"
#include "engine/ui/RichText.h"

namespace game {

class Graphic;

// The name of an element as it shows it itself: a text left of it, a list above it, all others in their
// middle.
struct Caption {
    RichText text; // without a line where there is no room
    Style style;
    Vector2 corner; // the upper left one, as the element's object sees it

    static Caption of(const Graphic& graphic);
    static RichText measure(const std::string& text, const Style& style);
};

} // namespace game
