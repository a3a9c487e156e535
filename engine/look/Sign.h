#pragma once

#include <string>

#include "core/values/Color.h"

namespace game {

// A picture from the font with colours, for what nobody has drawn: a sword, a fine one with a sparkle beside
// it.
struct Sign {
    std::string picture; // none: nothing is shown
    std::string beside;  // a small one in its corner
    Color color{1, 1, 1, 1};
    bool painted = false; // all in that colour, else only tinted
    float size = 1;       // of the room that it has

    Sign() = default;
    Sign(std::string picture) : picture(std::move(picture)) {}
    Sign(const char* picture) : picture(picture) {}
    bool operator==(const Sign&) const = default;
};

} // namespace game
