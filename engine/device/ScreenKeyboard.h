#pragma once

#include <cstdint>

// A phone's keyboard, which covers a part of the screen. It tells at once what it replaces: a syllable by the
// next form of it, a word by the one that the player has chosen.
namespace game::ScreenKeyboard {

// How many characters before the caret it takes back in this frame, before Input::text() is written.
int32_t takenBack();
// The window or a test tells: it has taken back one more. That holds from the next frame on, in the same
// order as what Input is told.
void takeBack();

} // namespace game::ScreenKeyboard
