/*
 * Remembers the window's size and whether it was maximized in Preferences, and limits the size to
 * the usable room of display 0 when it is read back.
 */
#include "engine/screen/WindowSize.h"

#include <SDL.h>

#include <algorithm>

#include "engine/device/Preferences.h"
#include "engine/device/Screen.h"

namespace game {

namespace {

constexpr auto widthKey = "window.width", heightKey = "window.height", maximizedKey = "window.maximized";

// The limit must be at least 1. The value is clamped before it is narrowed to int: a kept 3000 in
// a room of 1920 gives 1920, a kept 0 gives 1.
int kept(const char* key, int32_t otherwise, int most) {
    return static_cast<int>(std::clamp<int64_t>(Preferences::number(key, otherwise), 1, most));
}

} // namespace

WindowSize WindowSize::first() {
    SDL_Rect room{0, 0, Screen::width(), Screen::height()};
    // The result is not looked at: where SDL writes nothing, the whole screen stays the limit.
    SDL_GetDisplayUsableBounds(0, &room);
    return {kept(widthKey, Screen::width(), room.w), kept(heightKey, Screen::height(), room.h),
            Preferences::number(maximizedKey) != 0};
}

void WindowSize::keep(SDL_Window* window) {
    const bool maximized = SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED;
    Preferences::set(maximizedKey, maximized);
    if (!maximized) { // else what it has when it is no longer
        int width = 0, height = 0;
        SDL_GetWindowSize(window, &width, &height);
        Preferences::set(widthKey, width);
        Preferences::set(heightKey, height);
    }
    Preferences::save();
}

} // namespace game
