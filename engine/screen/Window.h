#pragma once

#include <string>

#include "engine/assets/Picture.h"

namespace game {

// The player's window. While it is open, each frame is drawn in it as the engine's state is then, and what
// the player does there arrives in Input. Nothing else changes: the program runs without it as well.
class Window {
public:
    // As large as the last time, at first as Screen says, which follows it from then on. Throws when there is
    // no display.
    static void open(const std::string& title);
    static void close();
    static bool isOpen();

    inline static bool isWatched = true; // else its frames go by at once, and undrawn

    // What it shows, drawn anew.
    static Picture picture();
};

} // namespace game
