#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/math/Vector2.h"

namespace game {

enum class Key : uint8_t {
    a,
    b,
    c,
    d,
    e,
    f,
    g,
    h,
    i,
    j,
    k,
    l,
    m,
    n,
    o,
    p,
    q,
    r,
    s,
    t,
    u,
    v,
    w,
    x,
    y,
    z,
    digit0,
    digit1,
    digit2,
    digit3,
    digit4,
    digit5,
    digit6,
    digit7,
    digit8,
    digit9,
    up,
    down,
    left,
    right,
    home,
    end,
    pageUp,
    pageDown,
    escape, // also a phone's back key
    enter,
    space,
    tab,
    backspace,
    remove,
    leftShift,
    rightShift,
    leftControl,
    rightControl,
    leftAlt,
    rightAlt,
    backQuote,
    leftBracket,
    rightBracket,
    keypadPlus,
    keypadMinus,
    pointer, // the mouse's left button, or the first finger
    rightButton,
    middleButton,
    count
};

// A finger on the screen.
struct Touch {
    int64_t finger; // the same number from its press to its lift
    Vector2 position;
};

// Keys, mouse and fingers as they are in this frame, whatever covers the screen. Positions are in pixels from
// the lower left corner.
class Input {
public:
    // However short a press was, it goes down in one frame and up in a later one.
    static bool wentDown(Key key);
    static bool isHeld(Key key);
    static bool cameUp(Key key);

    // Where the mouse or the first finger is, or was last.
    static Vector2 pointer();
    static Vector2 pointerMove(); // since the last frame; a finger that is put down has not moved
    static const std::vector<Touch>& touches(); // in the order in which they were put down
    static float wheel();                       // notches, positive away from the player
    static const std::string& text();           // that was typed, without control characters
    // What an input method has not finished yet: the syllable that the player is putting together. It stays
    // until that changes it, or until whoever shows it has taken it as it is.
    static const std::string& composition();
    static void endComposition();

    // Who acts on a press takes it: it goes down for nobody else in this frame.
    static void use(Key key);

    // --- What the window or a test tells. It holds from the next frame on, in the same order ---
    static void press(Key key);
    static void release(Key key);
    static void releaseAll(); // the window no longer hears the keys
    static void movePointer(Vector2 position);
    static void turnWheel(float notches);
    static void type(const std::string& text);
    static void compose(const std::string& text);
    static void touch(int64_t finger, Vector2 position); // put down or moved
    static void lift(int64_t finger);
};

} // namespace game
