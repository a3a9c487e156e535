#pragma once

#include <cstdint>

struct SDL_Window;

namespace game {

// With what size the window opens: that of the last time, or what Screen says, and never more than fits on
// the display.
struct WindowSize {
    int width, height;
    bool maximized; // the last time

    static WindowSize first(); // needs SDL's video
    // Keeps the window's size for the next start.
    static void keep(SDL_Window* window);
};

} // namespace game
