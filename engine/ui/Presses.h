#pragma once

#include "engine/objects/SceneObject.h"

namespace game {
struct IPointerClick;
}

// The presses that go on, of fingers and of the mouse. One that is let go may still move a list, but it is no
// click any more, and no hold.
namespace game::Presses {

// Whether the click of one of them would be the object's, or that of something below it.
bool isOn(const SceneObject& object);
void letGo(const SceneObject& object); // those: it shows something else now
void letGoAll();                       // the player looks at something else

// Call it when something shows itself, or says something new. Presses that are on it let go. Unless the
// player has asked for it, by `wasAsked` or since it comes while a press or a key of his is dealt with, it
// takes no press of the device for a moment: he was about to press what was there before.
void showsItself(const SceneObject& object, bool wasAsked = false);
bool isUnseen(const SceneObject& object); // that moment is not over
// Whether the player has neither pressed, typed nor scrolled for a second, nor had an answer to that: what
// changes now does so by itself.
bool isQuiet();

// Whether a press of the device is dealt with just now.
bool areRead();
// Clicks a button for who presses its key. That counts as a press of the device, too.
void clickByKey(IPointerClick& button);
// Call it when that is done what a press has asked for, and the player had to wait, or the next press there
// undoes it. The second press of a double one does neither, however quick that was, nor does one that comes
// before he can have seen it.
void hasWaited();

} // namespace game::Presses
