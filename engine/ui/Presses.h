#pragma once

#include "engine/objects/SceneObject.h"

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
// Call it when something comes up that a press ends, such as the shade around a window: for that moment it
// takes none of the device, even if the player has asked for it. It may be the second tap of a double one.
void takesNoSecondTap(const SceneObject& object);
bool isUnseen(const SceneObject& object); // that moment is not over

} // namespace game::Presses
