#pragma once

#include <cstdint>
#include <functional>

#include "core/generic/Enum.h"
#include "core/generic/Event.h"
#include "engine/assets/Picture.h"

namespace game {

// How a screen or a device is turned. FaceUp and FaceDown are a device's only, AutoRotation a wish.
GAME_ENUM(ScreenOrientation, Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight,
          AutoRotation, FaceUp, FaceDown)

// What the program is shown on. Its values hold without a window, too: the window keeps them up to date and
// follows what the program wants.
class Screen {
public:
    // In pixels, from the lower left corner.
    struct Area {
        float x = 0, y = 0, width = 0, height = 0;
        bool operator==(const Area&) const = default;
    };

    static int32_t width() { return width_; }
    static int32_t height() { return height_; }
    // What no notch and no rounded corner hides.
    static const Area& safeArea() { return safeArea_; }
    static Event<> resized; // also when only the safe area changed

    // A window or a test sets them. Without a safe area all of the screen is one.
    static void resize(int32_t width, int32_t height) {
        resize(width, height, {0, 0, static_cast<float>(width), static_cast<float>(height)});
    }
    static void resize(int32_t width, int32_t height, const Area& safeArea);

    // What it shows now: empty without a window, which says how it is done, as a test may.
    static std::function<Picture()> photographer;
    static Picture photograph() { return photographer ? photographer() : Picture(); }

    // --- What the program wants ---
    inline static ScreenOrientation orientation = ScreenOrientation::LandscapeLeft;
    // Which of them AutoRotation may choose.
    inline static bool rotatesToPortrait = false;
    inline static bool rotatesToPortraitUpsideDown = false;
    inline static bool rotatesToLandscapeLeft = true;
    inline static bool rotatesToLandscapeRight = true;
    inline static bool staysOn = false;  // it never dims
    inline static int32_t frameRate = 0; // frames a second; 0: as many as the screen shows

private:
    inline static int32_t width_ = 1280;
    inline static int32_t height_ = 720;
    inline static Area safeArea_{0, 0, 1280, 720};
};

} // namespace game
