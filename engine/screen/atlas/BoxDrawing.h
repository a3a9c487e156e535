#pragma once

#include "engine/look/Style.h"
#include "engine/screen/atlas/Drawing.h"

namespace game {

// The box of a style as one small picture: its four corners around a single pixel, which is stretched for
// boxes of any size. So they are drawn like letters. All lengths are in pixels.
struct BoxDrawing {
    const Style::Data& style;
    float radius, line, shadow, lip, rim;
    int32_t inner; // a corner's part within the box
    int32_t outer; // and around it, for the shadow

    Drawing draw() const;

    // The picture's pixels are shares of this colour, so that it may change from the bottom, 0, to the
    // top, 1.
    static Color white(const Style::Data& style, float height);

private:
    float outside(float x, float y) const;
    float rimAt(float x, float y) const;
};

} // namespace game
